// The generator is xoroshiro128+ with its upper half as the result; the seed is spread over the state by
// splitmix64, so that neighbouring seeds give unlike games.
#include "platform/base/random.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <numeric>

namespace platform {

void Random::reseed(uint64_t seed) {
    for (uint64_t& word : state_) {
        seed += 0x9E3779B97F4A7C15u;
        uint64_t mixed = seed;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
        word = mixed ^ (mixed >> 31);
    }
}

uint32_t Random::next() {
    const uint64_t a = state_[0];
    const uint64_t b = state_[1] ^ a;
    const uint64_t result = a + state_[1];
    state_[0] = std::rotl(a, 24) ^ b ^ (b << 16);
    state_[1] = std::rotl(b, 37);
    return uint32_t(result >> 32);
}

int Random::range(int low, int high) {
    if (high <= low) return low;
    const uint64_t count = uint64_t(int64_t(high) - low);
    return int(low + int64_t((next() * count) >> 32));
}

float Random::range(float low, float high) {
    constexpr uint32_t steps = (1u << 24) - 1;
    return std::lerp(low, high, float(next() >> 8) / steps);
}

int Random::pick(std::span<const int> weights) {
    const int64_t all = std::accumulate(weights.begin(), weights.end(), int64_t(0));
    int left = range(0, int(std::min<int64_t>(all, std::numeric_limits<int>::max())));
    for (size_t i = 0; i < weights.size(); ++i) {
        if (left < weights[i]) return int(i);
        left -= weights[i];
    }
    return -1;
}

Random& Random::shared() {
    static Random random;
    return random;
}

}  // namespace platform
