// Easing curves by name: how a movement spreads over its time.
#pragma once

#include <cstdint>

#include "platform/scene/field_types.h"

namespace platform {

enum class Ease : uint8_t {
    linear,
    inQuad,
    outQuad,
    inOutQuad,
    inCubic,
    outCubic,
    inOutCubic,
    inQuart,
    outQuart,
    inOutQuart,
    inQuint,
    outQuint,
    inOutQuint,
    inSine,
    outSine,
    inOutSine,
    inExpo,
    outExpo,
    inOutExpo,
    inCirc,
    outCirc,
    inOutCirc,
    inBack,  // beyond its start or end and back
    outBack,
    inOutBack,
    inElastic,
    outElastic,
    inOutElastic,
    inBounce,
    outBounce,
    inOutBounce,
};

// Wherever nobody names one.
constexpr Ease defaultEase = Ease::outQuad;

// The share of the way that is done after the share `t` of the time, both from 0 to 1.
float eased(Ease ease, float t);

// The words for templates, "outQuint" and so on: c.field("ease", &Jumper::ease, easeChoices());
const Choices& easeChoices();

}  // namespace platform
