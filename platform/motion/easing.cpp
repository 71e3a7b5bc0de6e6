#include "platform/motion/easing.h"

#include <tweeny/easing.h>

namespace platform {

namespace {

template <const auto& curve>
float run(float t) {
    return curve.run(t, 0.0f, 1.0f);
}

struct Row {
    const char* name;
    float (*run)(float t);
};

using tweeny::easing;

// In the order of the enumeration.
constexpr Row rows[] = {
    {"linear", [](float t) { return t; }},
    {"inQuad", run<easing::quadraticIn>},
    {"outQuad", run<easing::quadraticOut>},
    {"inOutQuad", run<easing::quadraticInOut>},
    {"inCubic", run<easing::cubicIn>},
    {"outCubic", run<easing::cubicOut>},
    {"inOutCubic", run<easing::cubicInOut>},
    {"inQuart", run<easing::quarticIn>},
    {"outQuart", run<easing::quarticOut>},
    {"inOutQuart", run<easing::quarticInOut>},
    {"inQuint", run<easing::quinticIn>},
    {"outQuint", run<easing::quinticOut>},
    {"inOutQuint", run<easing::quinticInOut>},
    {"inSine", run<easing::sinusoidalIn>},
    {"outSine", run<easing::sinusoidalOut>},
    {"inOutSine", run<easing::sinusoidalInOut>},
    {"inExpo", run<easing::exponentialIn>},
    {"outExpo", run<easing::exponentialOut>},
    {"inOutExpo", run<easing::exponentialInOut>},
    {"inCirc", run<easing::circularIn>},
    {"outCirc", run<easing::circularOut>},
    {"inOutCirc", run<easing::circularInOut>},
    {"inBack", run<easing::backIn>},
    {"outBack", run<easing::backOut>},
    {"inOutBack", run<easing::backInOut>},
    {"inElastic", run<easing::elasticIn>},
    {"outElastic", run<easing::elasticOut>},
    {"inOutElastic", run<easing::elasticInOut>},
    {"inBounce", run<easing::bounceIn>},
    {"outBounce", run<easing::bounceOut>},
    {"inOutBounce", run<easing::bounceInOut>},
};
static_assert(std::size(rows) == size_t(Ease::inOutBounce) + 1);

}  // namespace

float eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    return rows[int(ease)].run(t);
}

const Choices& easeChoices() {
    static const Choices choices = [] {
        Choices all;
        for (size_t i = 0; i < std::size(rows); ++i) all.emplace_back(rows[i].name, int64_t(i));
        return all;
    }();
    return choices;
}

}  // namespace platform
