// Held while obstacles and pieces change places by themselves: what lands meanwhile looks for no matches,
// because pieces that match can't change places.
#pragma once

#include "engine/level/level_controller.h"

namespace engine {

class SwipingCount {
  public:
    SwipingCount() { ++controller_->matches.swipingCount; }
    SwipingCount(const SwipingCount&) = delete;
    ~SwipingCount() {
        if (controller_) --controller_->matches.swipingCount;
    }

  private:
    Ref<LevelController> controller_ = LevelController::current;
};

}  // namespace engine
