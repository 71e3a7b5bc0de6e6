#include "game/map/award_level_mark.h"

#include "engine/core/feature.h"
#include "game/daily/lucky_spin_window.h"
#include "game/live/event_button.h"
#include "game/map/map_scene.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(AwardLevelMark) { c.operation("OpenWheel", &AwardLevelMark::openWheel); }

void AwardLevelMark::openWheel() {
    if (MapScene::instance->markerIsWalking) return;
    EventButton::open(engine::GameEnum::Feature::luckySpin);
    if (auto* wheel = findComponent<LuckySpinWindow>()) wheel->openFor(levelId, object());
}

}  // namespace game
