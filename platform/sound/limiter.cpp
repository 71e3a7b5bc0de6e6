#include "platform/sound/limiter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

void Limiter::process(std::span<int16_t> samples) {
    constexpr float fullScale = 32768;
    for (size_t i = 0; i + 1 < samples.size(); i += 2) {
        const float strength = std::lerp(from_, to_, float(frame_) / block) * fullScale;
        for (size_t side = 0; side < 2; ++side) {
            const size_t place = size_t(frame_) * 2 + side;
            coming_.samples[place] = float(samples[i + side]) * gain_ / fullScale;
            samples[i + side] = int16_t(std::lround(heard_.samples[place] * strength));
        }
        if (++frame_ == block) nextBlock();
    }
}

void Limiter::nextBlock() {
    constexpr float recovery = 0.01f;  // a block: back from half the strength in a seventh of a second
    frame_ = 0;
    const auto [low, high] = std::ranges::minmax(coming_.samples);
    coming_.allowed = ceiling_ / std::max({-low, high, ceiling_});
    std::swap(heard_, next_);
    std::swap(next_, coming_);
    from_ = to_;
    to_ = std::min({from_ + recovery, heard_.allowed, next_.allowed});
}

}  // namespace platform
