// A number that two games share only when they are the same, to the last piece in every frame. By it the
// level test tells whether a change of the code has changed any game.
#pragma once

#include <cstdint>
#include <string>

namespace tools {

class GameTrace {
  public:
    void look();  // after each frame
    uint64_t number() const { return number_; }
    int frames() const { return frames_; }

  private:
    void add(uint64_t value);
    void add(float value);

    uint64_t number_ = 0;
    int frames_ = 0;
};

}  // namespace tools
