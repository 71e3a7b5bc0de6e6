#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/map/hard_road/hard_level_control.h"
#include "game/map/map_pages.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"

namespace game {

// A mark beside the level from which a road of hard levels begins; after a level of such a road its window.
Sequence MapScene::ShowHardLevels() {
    constexpr Vec3 besideButton{180, 20, 0};
    HardLevels::choose(0);
    for (const HardLevelConf& road : ConfigManager::Instance().hardLevelConfMan.rows()) {
        const int child = MapPages::childOf(road.openlevel, page());
        if (child < 1 || !HardLevels::isOpen(road)) continue;
        Object* mark = clone(Template("UI/LevelMap/HardLevel/HardLevelMark"), location->parent());
        mark->setLocalPosition(levels->child(child)->localPosition() + besideButton);
        mark->get<HardLevelBtnGhostControl>()->Init(road);
    }
    const HardLevelConf* won = HardLevels::justWon();
    if (!won) co_return;
    co_await until([] { return !engine::VavaraZodadaData::WaitLoading(); });
    co_await seconds(0.5);
    co_await start(AutoOpenPopup_WaitTime());
    HardLevelControl::open(*won, true);
}

}  // namespace game
