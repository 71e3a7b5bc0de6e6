/*
 * Sends a quiet, a loud and again a quiet tone through the limiter in small blocks, in place. The
 * loud part has to stay below the ceiling, while the quiet ones come out multiplied by the gain
 * and late by the limiter's delay.
 */
#include "platform/sound/limiter.h"

#include <gtest/gtest.h>

#include "platform/base/geometry.h"

namespace platform {
namespace {

constexpr int rate = 44100;

// Stereo; the sides differ.
std::vector<int16_t> tone(float strength, float seconds) {
    std::vector<int16_t> samples;
    for (int i = 0; i < int(seconds * rate); ++i) {
        const float value = std::sin(2 * pi * 220 * float(i) / rate) * strength * 32767;
        samples.insert(samples.end(), {int16_t(value), int16_t(-value / 2)});
    }
    return samples;
}

int loudest(std::span<const int16_t> samples) {
    int most = 0;
    // Widened to int first, since -32768 has no positive counterpart in 16 bits.
    for (int sample : samples) most = std::max(most, std::abs(sample));
    return most;
}

TEST(Limiter, LoudPartsStayBelowTheCeilingAndQuietOnesAsTheyAre) {
    constexpr float gain = 4, ceiling = 0.9f;
    Limiter limiter(gain, ceiling);
    const std::vector<int16_t> quiet = tone(0.2f, 0.5f);
    std::vector<int16_t> heard = quiet, loud = tone(0.9f, 0.3f);
    heard.insert(heard.end(), loud.begin(), loud.end());
    heard.insert(heard.end(), quiet.begin(), quiet.end());
    // The device asks for any number of samples at a time.
    for (size_t i = 0; i < heard.size(); i += 2 * 300)
        limiter.process(std::span(heard).subspan(i, std::min<size_t>(2 * 300, heard.size() - i)));

    EXPECT_LE(loudest(heard), int(ceiling * 32768) + 1);
    // The quiet tone reaches about 0.2 * 4 = 0.8 of full scale, so the loud part must still come
    // out louder than that.
    EXPECT_GT(loudest(std::span(heard).subspan(quiet.size(), loud.size())), int(0.8f * 32768));
    const auto unchanged = [&](size_t from, size_t to, size_t start) {
        for (size_t i = from; i < to; ++i)
            ASSERT_NEAR(heard[start + 2 * Limiter::delay + i], gain * quiet[i], 2) << i;
    };
    // Stops short of the loud part, for which the gain may already be falling.
    unchanged(0, quiet.size() - 4 * Limiter::delay, 0);
    // A quarter of a second in stereo samples, 22050, for the gain to come back.
    const size_t recovered = 2 * rate / 4;
    unchanged(recovered, quiet.size() - 2 * Limiter::delay, quiet.size() + loud.size());
}

}  // namespace
}  // namespace platform
