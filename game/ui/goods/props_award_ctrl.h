// A booster that was bought or won while its button shows: it appears in the middle of the screen and flies
// there (content/templates/keys/hud/propsAwardEffect.xml). The player has it already.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/scene/component.h"

namespace game {

using namespace platform;

class ItemIconControl;
class PropsIcon;

class PropsAwardCtrl : public Component {
    COMPONENT(PropsAwardCtrl, Component)
  public:
    static void Show(const PropsIcon& button, int count);

  private:
    Sequence fly(Ref<Object> button, engine::GameEnum::propsType type);

    Ref<ItemIconControl> icon_;
};

}  // namespace game
