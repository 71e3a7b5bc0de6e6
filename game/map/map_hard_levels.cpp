#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/hard_road/hard_level_control.h"
#include "game/home/map_pages.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "platform/scene/world.h"

namespace game {

// A mark beside the level from which a road of hard levels begins; after a level of such a road, won or not,
// its window.
Sequence MapScene::ShowHardLevels() {
    const HardLevelConf* played = HardLevels::roadOf(engine::VavaraZodadaData::Instance().HardLevelId);
    HardLevels::choose(0);
    co_await nextFrame();  // by now the marker knows whether it has to walk
    for (const HardLevelConf& road : ConfigManager::Instance().hardLevelConfMan.rows()) {
        const int child = MapPages::childOf(road.openlevel, page());
        if (child < 1 || !HardLevels::isOpen(road)) continue;
        Object* mark = clone(Template("UI/LevelMap/HardLevel/HardLevelMark"), location->parent());
        const Vec3 button = levels->child(child)->localPosition();
        // Towards the middle of the page: the buttons of events are at its sides.
        mark->setLocalPosition(button + Vec3{button.x > 0 ? -180.0f : 180.0f, 20, 0});
        mark->get<HardLevelBtnGhostControl>()->Init(road);
        if (&road == played) setScrollPosition(scrollPositionOf(*mark));
        if (!uiLevelInMovingPerson || road.openlevel != engine::VavaraZodadaData::Instance().openedLevel)
            continue;
        mark->setActive(false);
        newHardLevel_ = mark;
    }
    const HardLevelConf* won = HardLevels::justWon();
    if (!won && !played) co_return;
    co_await until([] { return !engine::VavaraZodadaData::WaitLoading(); });
    co_await seconds(0.5);
    co_await start(AutoOpenPopup_WaitTime());
    HardLevelControl::open(won ? *won : *played, won);
}

Sequence MapScene::ShowNewHardLevel() {
    if (!newHardLevel_) co_return;
    newHardLevel_->setActive(true);
    engine::playSound("GhostAppearSound");
    co_await seconds(1);
}

}  // namespace game
