#include "game/boosters/level_start_view.h"

#include <algorithm>

#include "engine/board/kw_map_data.h"
#include "engine/board/level_summary.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/gold_level/gold_level_data.h"
#include "game/events/rankings/crown_ranking_dlg_control.h"
#include "game/events/tower/tower_data.h"
#include "game/events/winning_streak_data.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/kw_server_game_data.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/log.h"

namespace game {

using engine::KwMapData;
using engine::GameEnum::levelCategory;
using engine::GameEnum::switchType;
using platform::concat;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

// Old levels of the road bring nothing new.
bool isNew(int level, levelCategory category) {
    const int opened = player().openedLevel;
    return category != levelCategory::normal || level > opened ||
           (level == opened && player().completedLevel < opened);
}

void showRank(LevelStartView& view) {
    const Kw_ServerGameData& server = Kw_ServerGameData::Instance();
    if (view.category == levelCategory::normal) {
        const bool shown = server.starRank <= Kw_ServerGameData::lastShownPlace;
        if (shown && CrownRankingDlgControl::starsAreRanked()) view.rank = server.starRank;
    } else if (view.category == levelCategory::loop && CrownLevels::areRanked()) {
        view.rank = server.curCrownGroupRank;
        view.rankSeconds = SwitchRuntimeMan::Instance().GetActivityCloseTime(switchType::loopLevel);
    }
}

std::vector<DropIconInfo> dropsOf(levelCategory category) {
    const SwitchRuntimeMan& open = SwitchRuntimeMan::Instance();
    const KwMapData& map = KwMapData::Instance();
    std::vector<DropIconInfo> drops;
    if (map.canCollectJewelItem)
        drops.push_back({switchType::collectJewelMission,
                         RozozaDoriData::Instance().AssetGetJewelSpriteABstring(concat(
                             "collectJewelIcon_", engine::GameEnumFunc::colorEnumToStr(
                                                      engine::KwGameData::collectJewelActivityColor)))});
    if (map.canMakePowerUpItem) drops.push_back({switchType::makePowerUpJewelMission, "makePowerUpIcon"});
    if (const SwitchInfo* festival = open.HaveFestivalDropItem())
        drops.push_back({festival->ActivityID, concat(engine::enumName(festival->ActivityID), "DropItem")});
    const auto add = [&](switchType event, std::string_view picture) {
        if (open.TakesItems(event)) drops.push_back({event, std::string(picture)});
    };
    add(switchType::season, "dropItemSeason");
    if (category == levelCategory::normal) add(switchType::moonAward, "dropItemMoon");
    if (category != levelCategory::tower) add(switchType::snailRacing, "snailRacingDropItem");
    return drops;
}

}  // namespace

void SetCollectMissionData(int level, levelCategory category) {
    const SwitchRuntimeMan& open = SwitchRuntimeMan::Instance();
    KwMapData& map = KwMapData::Instance();
    const Props* twice = RozozaDoriData::Instance().GetProp(engine::GameEnum::propsType::gainDoubleItem);
    map.doubleCollectItem = twice && twice->lastTimeSec() > 0;
    const bool fresh =
        isNew(level, category) && (category != levelCategory::tower || TowerData::Instance().isNewLevel());
    map.canCollectJewelItem = fresh && open.TakesItems(switchType::collectJewelMission);
    map.canMakePowerUpItem = fresh && open.TakesItems(switchType::makePowerUpJewelMission);
}

std::string LevelStartView::titleOf(int level, levelCategory category) {
    if (MiniGamesConfig::IsGamesLevel) return "IDS_MINIGAME_1";
    if (GoldLevelData::isOne(level)) return "IDS_GOLD_LEVEL_1";
    if (category == levelCategory::loop)
        return Localization::With("IDS_COMMON_LOOPLEVEL_1", LoopLevelData::Instance().curLevelIndex.get());
    if (category == levelCategory::tower) {
        const TowerData& tower = TowerData::Instance();
        return Localization::With("IDS_TOWER_8",
                                  concat(tower.curFloorIndex.get(), "-", tower.shownLevelIndex()));
    }
    if (player().HardLevelId > 0)
        return Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_11", player().HardLevelName);
    return Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", level);
}

LevelStartView LevelStartView::of(int level, levelCategory category) {
    constexpr int guidedLevels = 5;
    LevelStartView view;
    view.category = category;
    view.title = titleOf(level, category);
    if (category == levelCategory::normal) {
        if (const auto* info = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level))
            view.difficulty = info->difficulty;
        const int stars = player().HardLevelId > 0 ? player().HardLevelStar : player().GetLevelStar(level);
        view.stars = std::clamp(stars, 0, 3);
        view.showGuideHand = view.stars == 0 && player().openedLevel <= guidedLevels;
    } else if (category == levelCategory::tower) {
        const TowerData& tower = TowerData::Instance();
        view.way = {tower.curLevelIndex - 1, tower.GetCurFloorLevelCount()};
    } else {
        const LoopLevelData::Way way = LoopLevelData::Instance().nextAward();
        view.way = {way.done, way.all};
    }

    const engine::LevelSummary summary(level, category);
    view.againstTime = summary.TimeLimit > 0;
    for (const auto& [type, target] : summary.targetInfoDict)
        if (view.targets.size() < mostTargets) view.targets.push_back(target);

    const bool fresh = isNew(level, category);
    const WinningStreakData& streak = WinningStreakData::Instance();
    if (fresh && category != levelCategory::tower && streak.IsOpenWinningStreak())
        view.winStreak = std::clamp(streak.curWinningStreak.get(), 0, WinningStreakData::most);
    if (view.winStreak == 0) showRank(view);
    if (fresh) view.drops = dropsOf(category);
    return view;
}

}  // namespace game
