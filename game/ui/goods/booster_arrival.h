// A booster that was bought or won while its button shows: it appears in the middle of the screen and flies
// there (content/templates/keys/hud/propsAwardEffect.xml). The player has it already.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/scene/component.h"

namespace game {

class GoodsIcon;
class BoosterButton;

class BoosterArrival : public Component {
    COMPONENT(BoosterArrival, Component)
  public:
    static void show(const BoosterButton& button, int count);

  private:
    Sequence fly(Ref<Object> button, engine::GameEnum::GoodsType type);

    Ref<GoodsIcon> icon_;
};

}  // namespace game
