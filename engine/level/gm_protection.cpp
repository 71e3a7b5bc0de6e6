// Help for players who keep losing a level, decided before its deal.
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_item.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_protection.h"
#include "engine/level/robots.h"

namespace engine {

// Replays the failures one by one. With startCount 3, step 1 and decayValue 20, the third failure
// gives 20 percent, the fourth 40 and the fifth 60. Once the percentage is complete, the next
// failure opens a new round at 0, whose help begins after 2 failures instead of 3.
LevelProtection CalcDecayNum(int failures, const DropDecayInfo& rule) {
    constexpr int complete = PoolManager::POINT_PER_COLOR, most = 1000;
    LevelProtection now;
    int start = rule.startCount, first = -1;  // the failure that began the help
    for (int i = 0;; ++i) {
        if (first < 0 && now.sinceStart >= start) first = i, start -= rule.step;
        now.percent = first < 0 ? 0 : rule.decayValue * (i - first + 1);
        // Leaves before the round is closed, so the failure that completes the help still reports
        // its full percentage and the old round number. The cap bounds the loop for huge counts.
        if (i >= std::min(failures, most)) return now;
        if (now.percent < complete) {
            ++now.sinceStart;
            continue;
        }
        now.sinceStart = 0, first = -1;
        ++now.round;
        // From 0, help begins again with the very next failure, as sinceStart is 0 as well.
        start = std::max(start, 0);
    }
}

namespace {

// Failures of another level don't count here.
void forgetOtherLevels(Configure& configure) {
    const int level = KwGameData::CurrentLevel;
    // The newest opened level and a replayed older one have separate counters, so only the one in
    // use is cleared.
    if (level == VavaraZodadaData::Instance().openedLevel) {
        if (configure.maxLevelFailId != level) configure.curMaxLevelFail = 0;
    } else if (configure.OneLevelFailId != level) {
        configure.OneLevelFailCur = 0;
    }
}

const DropDecayInfo* ruleOf(int level) {
    // Level 0 holds the rule for levels without their own. The answer can still be null.
    const auto& rules = KwMapDataDelegate::Instance().getLevelProtectionConf;
    const DropDecayInfo* own = rules(level);
    return own ? own : rules(0);
}

}  // namespace

void GameManager::SetDropDecayNum() {
    KwMapData& map = KwMapData::Instance();
    // Cleared first, so that every early return below leaves the level without help.
    map.dropDecayNum = map.dropDecayRound = 0;
    const VavaraZodadaData& player = VavaraZodadaData::Instance();
    const bool hasBoosters =
        map.beginChooseOne == 1 || map.beginChooseTwo == 1 || map.beginChooseThree == 1 || player.beginAdItem;
    if (hasBoosters || AutoTestRobot::testing || player.isTowerLevel()) return;

    Configure& configure = Configure::Instance();
    forgetOtherLevels(configure);
    const int failures = KwGameData::GetLevelFaildCount(), level = KwGameData::CurrentLevel;
    const int newest = Engine::Instance().engineConfig.GetInt("decay_level_reduce");
    // The newest levels get no help: with maxLevel 500 and a setting of 20, levels 481 to 500 are
    // left out.
    const DropDecayInfo* rule = failures < 1 || level > map.maxLevel - newest ? nullptr : ruleOf(level);
    if (!rule || failures < rule->startCount || configure.curMaxLevelDecCount >= rule->maxPerDay) return;

    const LevelProtection help = CalcDecayNum(failures, *rule);
    map.dropDecayNum = help.percent;
    map.dropDecayRound = help.round;
    // Partial help stops here. Only complete help sets the drop info and uses up one of the rule's
    // maxPerDay.
    if (help.percent < PoolManager::POINT_PER_COLOR) return;
    decayDropInfoMan.Set(help.round);
    configure.curMaxLevelDecCount = configure.curMaxLevelDecCount + 1;
}

}  // namespace engine
