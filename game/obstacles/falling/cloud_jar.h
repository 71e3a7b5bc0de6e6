// A cloud jar falls with the pieces and can be swapped like them. When it breaks, high clouds cover the cells
// around it.
#pragma once

#include "game/obstacles/falling/falling_with_lives.h"

namespace game {

class CloudJar : public FallingWithLives {
    COMPONENT(CloudJar, FallingWithLives)
  public:
    bool isWhole() const { return whole_; }

    void onEnable() override;
    void onTouched() override;
    void onCleared() override;

  private:
    Sequence announce();

    bool whole_ = true;
};

}  // namespace game
