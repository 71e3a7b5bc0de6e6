#include "tools/bake/sounds/level.h"

#include <ebur128.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace tools::sounds {
namespace {

double ratio(double decibels) { return std::pow(10, decibels / 20); }

// The loudest 0.4 s as people hear it, in decibels.
double loudest(const Samples& samples) {
    auto close = [](ebur128_state* state) { ebur128_destroy(&state); };
    std::unique_ptr<ebur128_state, decltype(close)> state(ebur128_init(2, sampleRate, EBUR128_MODE_M), close);
    double best = -HUGE_VAL;
    std::vector<float> frames;
    // Short sounds are followed by silence, so that the window fills.
    size_t end = samples.size() + sampleRate * 2 / 5;
    for (size_t i = 0; i < end; i++) {
        frames.push_back(i < samples.size() ? samples.left[i] : 0);
        frames.push_back(i < samples.size() ? samples.right[i] : 0);
        if (frames.size() < size_t(sampleRate) / 20 && i + 1 < end) continue;
        ebur128_add_frames_float(state.get(), frames.data(), frames.size() / 2);
        frames.clear();
        double now = 0;
        if (ebur128_loudness_momentary(state.get(), &now) == EBUR128_SUCCESS) best = std::max(best, now);
    }
    return best;
}

// Turns down around the peaks that are too high, slowly enough not to be heard as distortion.
void limit(Samples& samples, double highest) {
    const size_t reach = sampleRate / 250;
    const size_t size = samples.size();
    auto wrapped = [&](size_t i) { return (i + size) % size; };
    std::vector<float> least(size, 1);
    for (size_t i = 0; i < size; i++) {
        double peak = std::max(std::abs(samples.left[i]), std::abs(samples.right[i]));
        if (peak <= highest) continue;
        for (size_t j = 0; j <= 2 * reach; j++) {
            float& gain = least[wrapped(i + j - reach)];
            gain = std::min(gain, float(highest / peak));
        }
    }
    // The mean over the same reach never lies above what the peak in its middle needs.
    double sum = 0;
    for (size_t j = 0; j <= 2 * reach; j++) sum += least[wrapped(j - reach)];
    for (size_t i = 0; i < size; i++) {
        double gain = sum / (2 * reach + 1);
        samples.left[i] *= float(gain);
        samples.right[i] *= float(gain);
        sum += least[wrapped(i + 1 + reach)] - least[wrapped(i - reach)];
    }
}

void cutEnd(Samples& samples) {
    size_t end = samples.size();
    auto silent = [&](size_t i) {
        return std::max(std::abs(samples.left[i]), std::abs(samples.right[i])) < 0.0006;
    };
    while (end > 0 && silent(end - 1)) end--;
    samples.left.resize(end);
    samples.right.resize(end);
    size_t fade = std::min<size_t>(end, sampleRate / 30);
    for (size_t i = 0; i < fade; i++) {
        float gain = float(i) / float(fade);
        samples.left[end - 1 - i] *= gain;
        samples.right[end - 1 - i] *= gain;
    }
}

}  // namespace

void level(Samples& samples, double louder) {
    double gain = ratio(commonLoudness + louder - loudest(samples));
    for (float& sample : samples.left) sample *= float(gain);
    for (float& sample : samples.right) sample *= float(gain);
    limit(samples, ratio(highestPeak));
    if (!samples.loops) cutEnd(samples);
}

}  // namespace tools::sounds
