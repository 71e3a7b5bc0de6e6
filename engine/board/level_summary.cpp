#include "engine/board/level_summary.h"

#include "engine/board/item_configs.h"
#include "engine/board/level_loader.h"
#include "engine/core/hooks.h"

namespace engine {

using GameEnum::levelCategory;
using GameEnum::levelDifficulty;

namespace {

// In the tower and as a crown level.
int movesAt(levelDifficulty difficulty, int levelNumber, const N_LevBaseConfig& base) {
    const auto& ofTable = ConfigManagerHandle::Instance().GetLevelMaxMovesDelegateHandler;
    if (const int moves = ofTable ? ofTable(levelNumber, difficulty) : -1; moves != -1) return moves;
    const int own = difficulty == levelDifficulty::hard     ? base.hardMoves
                    : difficulty == levelDifficulty::normal ? base.normalMoves
                                                            : base.easyMoves;
    return own < 1 ? base.easyMoves : own;
}

}  // namespace

LevelSummary::LevelSummary(int levelNumber, levelCategory category)
    : LevelNumber(levelNumber), levConfig(LevelLoader::LoadLevelConfig(levelNumber)) {
    if (!levConfig) return;
    const N_LevBaseConfig& base = levConfig->baseConfig;
    TimeLimit = base.timeLimit;
    Score2Star = base.score2Star;
    Score3Star = base.score3Star;
    MaxMoves = base.easyMoves;
    const ConfigManagerHandle& hooks = ConfigManagerHandle::Instance();
    if (category == levelCategory::tower)
        MaxMoves = movesAt(hooks.towerDataGetLevelDifficult(), levelNumber, base);
    if (category == levelCategory::loop) {
        MaxMoves = movesAt(hooks.loopLevelData_curLevelDifficulty(), levelNumber, base);
        const float scale = hooks.loopLevelData_GetCurScoreMul();
        Score2Star = int(scale * float(Score2Star));
        Score3Star = int(scale * float(Score3Star));
    }

    for (N_TargetConfig& target : levConfig->targetList) {
        const auto& item = N_ItemConfigs::Instance().GetItemConfig(target.targetId);
        if (!item) continue;
        target.targetType = GameEnum::TargetType(item->itemType);
        targetInfoDict.emplace(target.targetType, LevelTargetInfo(target.targetType, target.targetValue));
    }
}

}  // namespace engine
