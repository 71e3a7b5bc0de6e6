// Keeps the sum of all sounds below the loudest that a device can play: where many are heard together, all of
// them become softer for a moment, in place of a crackle. Everything quieter passes unchanged. The mixer sends
// all that it plays through one.
#pragma once

#include <array>
#include <cstdint>
#include <span>

namespace platform {

class Limiter {
  public:
    static constexpr int delay = 256;  // frames from the input to the output: some milliseconds

    // `gain` is applied first, to a mix that was made softer to leave room for the sum.
    Limiter(float gain, float ceiling) : gain_(gain), ceiling_(ceiling) {}

    // Stereo, in place.
    void process(std::span<int16_t> samples);

  private:
    static constexpr int block = delay / 2;
    struct Block {
        std::array<float, 2 * block> samples{};
        float allowed = 1;  // the strength at which its loudest sample is at the ceiling
    };
    void nextBlock();

    float gain_, ceiling_;
    // The strength goes straight from one value to the next over a block, and both suit it. So whatever is loud
    // has to be known one block before it is heard.
    Block coming_, next_, heard_;
    float from_ = 1, to_ = 1;
    int frame_ = 0;  // within the block
};

}  // namespace platform
