// The level in which this was made, or none when it is over: for effects and windows that may outlive it.
#pragma once

#include <cstdint>
#include <functional>

namespace engine {

struct LiveLevel;

class LevelRef {
  public:
    LevelRef();
    LiveLevel* get() const;
    explicit operator bool() const { return get(); }
    LiveLevel* operator->() const { return get(); }

  private:
    uint32_t number_;  // 0: made where no level was played
};

// With the next frame, unless the level of today is over by then: nothing that one level still tells may reach
// the next.
void callLaterInLevel(std::function<void()> call);

}  // namespace engine
