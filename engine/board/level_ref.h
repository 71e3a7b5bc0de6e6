// The level in which this was made, or none when it is over: for effects and windows that may outlive it.
#pragma once

#include <cstdint>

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

}  // namespace engine
