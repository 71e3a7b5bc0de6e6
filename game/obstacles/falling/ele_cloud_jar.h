// A cloud jar falls with the pieces and can be swapped like them. When it breaks, high clouds cover the cells
// around it.
#pragma once

#include "game/obstacles/falling/ele_drop_lives.h"

namespace game {

class EleCloudJar : public EleDropLives {
    COMPONENT(EleCloudJar, EleDropLives)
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
