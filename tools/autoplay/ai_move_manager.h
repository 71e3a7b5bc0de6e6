// The automatic player's choice among the possible moves of a resting board. Near the end of the level's
// targets it works on them directly; before that it fires and makes power-ups. It doesn't look ahead.
#pragma once

#include "engine/board/level_target_info.h"
#include "tools/autoplay/ai_operation_strategy.h"

namespace tools::AIMoveManager {

// None when it has no idea; any possible move is as good then.
const engine::Match* chooseMatch(Moves moves);

}  // namespace tools::AIMoveManager

namespace tools::AIJudgmentRules {

// Whether every target of the level is known, and nearly met.
bool isNearlyWon();
bool isNearlyMet(const engine::LevelTargetInfo& target);
AIMatchInfo moveForTargets(Moves moves);  // for one of the targets, by chance
AIMatchInfo moveForBlocks(Moves moves);   // before that

}  // namespace tools::AIJudgmentRules
