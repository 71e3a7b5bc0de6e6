#include "engine/board/level.h"

#include "engine/board/level_data.h"
#include "engine/board/level_summary.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/level/robots.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace engine {

Level::Level(int levelNumber, GameEnum::levelCategory category)
    : LevelNumber(levelNumber), levData(std::make_shared<LevelData>()) {
    LevelSummary summary(levelNumber, category);
    KwMapData& map = KwMapData::Instance();
    levConfig = map.levConfig = summary.levConfig;
    if (!levConfig) {
        logError("Can't find level confit:", levelNumber);
        return;
    }
    const N_LevBaseConfig& base = levConfig->baseConfig;
    map.Init(levelNumber, levConfig->col, levConfig->row);
    const int64_t milliseconds = Clock::shared().local().ticks / (DateTime::perSecond / 1000) % 1000;
    Random::shared().reseed(uint64_t(milliseconds));

    // The game attaches its listeners here.
    EventSystem::Instance().PushSynchronizationEvent("EVENT_LEVEL_ON_CREATE", levData);
    levData->Init(levelNumber, levConfig);
    if (!KwMapDataDelegate::Instance().IsGameManagerNull()) levData->InitEle();
    map.top = levConfig->row, map.bottom = 0;
    levData->SetBottomTop(map.top, map.bottom);

    Columns = RealColums = levConfig->col;
    Rows = levConfig->row;
    FixColums = base.fixColums;
    MaxMoves = summary.MaxMoves;
    if (AutoTestRobot::testing && category == GameEnum::levelCategory::normal) MaxMoves *= 5;
    Score2Star = summary.Score2Star;
    Score3Star = summary.Score3Star;
    TimeLimit = TimeLeft = summary.TimeLimit;
    jewelCanBeDrop = {levConfig, &base.jewelCanBeDrop};
    ProbabilityOfJewelDrop = {levConfig, &base.ProbabilityOfJewelDrop};
    ShowHint = GetShowHintinLevel();
    PuzzleHide = true;
    map.BananaCount = map.BananaLeft = base.bananaCount;
    map.switchLock = base.switchLock;
    map.targetInfoDict = std::move(summary.targetInfoDict);
    mulDisplay.Init(levConfig->mulDisplayInfo);
}

bool Level::GetShowHintinLevel() {
    const std::span<const int> levels = KwMapDataDelegate::Instance().GetHintLevelIdArrayHander();
    return std::ranges::find(levels, KwGameData::CurrentLevel) != levels.end();
}

}  // namespace engine
