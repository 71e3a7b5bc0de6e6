// The one random generator that all game rules share, so that a seed and the same input give the same game.
// Pure rules take a Random& and are handed shared() by their callers.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

class Random {
  public:
    explicit Random(uint64_t seed = 1) { reseed(seed); }

    void reseed(uint64_t seed);
    uint32_t next();

    // A whole number in [low, high); low when high <= low.
    int range(int low, int high);
    // A fraction in [low, high], both ends included.
    float range(float low, float high);

    // An index, each as likely as its weight says; -1 when none weighs anything.
    int pick(std::span<const int> weights);

    template <class T>
    void shuffle(std::vector<T>& list) {
        for (int i = int(list.size()) - 1; i > 0; --i) std::swap(list[i], list[range(0, i + 1)]);
    }

    // The generator of the running game.
    static Random& shared();

  private:
    uint64_t state_[2] = {};
};

}  // namespace platform
