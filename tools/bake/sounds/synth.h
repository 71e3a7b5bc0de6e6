// Turns a sound's notes into samples.
#pragma once

#include "tools/bake/sounds/score.h"

namespace tools::sounds {

constexpr int sampleRate = 44100;

struct Samples {
    std::vector<float> left, right;
    bool loops = false;
    size_t size() const { return left.size(); }
};

// As loud as the notes say; level.h brings it to the common loudness.
Samples render(const Sound& sound);

}  // namespace tools::sounds
