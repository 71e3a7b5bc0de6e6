#include "game/map/award_level_effect.h"

#include "engine/core/switch_type.h"
#include "game/daily/fortune_wheel_manager.h"
#include "game/live/event_button.h"
#include "game/map/map_scene.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(AwardLevelEffcetControl) { c.operation("BtnClick", &AwardLevelEffcetControl::BtnClick); }

void AwardLevelEffcetControl::BtnClick() {
    if (MapScene::instance->uiLevelInMovingPerson) return;
    EventButton::open(engine::GameEnum::switchType::luckySpin);
    if (auto* wheel = findComponent<FortuneWheelManager>()) wheel->openFor(LevelId, object());
}

}  // namespace game
