#include "game/events/crown_levels/loop_level_data.h"

#include <algorithm>

#include "engine/board/kw_map_data.h"
#include "engine/core/output_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/server_event_process.h"
#include "game/home/gift_control.h"
#include "game/hooks.h"
#include "game/online/kw_server_game_data.h"

namespace game {

static const Hooks::Fill logID(Hooks::crownLevelLogID,
                               [] { return 30000 + LoopLevelData::Instance().curPoolIndex; });

// Who has won all levels keeps the crown levels, and finds the road's new ones on its map.
static const Hooks::Fill stayOpen(Hooks::roadGrows, [](int lastBefore) {
    if (engine::VavaraZodadaData::Instance().completedLevel < lastBefore) return;
    LoopLevelData::Instance().kept = 1;
    LoopLevelData::Instance().inCrownMap = 0;
});

using engine::GameEnum::levelDifficulty;

// Until the server has named a level it takes them all.
bool LoopLevelData::isReached() {
    const int named = Kw_ServerGameData::Instance().minPlayCrownLevel;
    const int last = engine::KwMapData::Instance().maxLevel;
    const int needed = named > 0 ? named : last;
    return last > 0 &&
           (Instance().kept == 1 || engine::VavaraZodadaData::Instance().completedLevel >= needed);
}

const LoopLevelInfo* LoopLevelData::pool() const {
    return LoopLevelConfMan::Instance().GetInfo(isFirstPlay(), curPoolIndex);
}

// A level that was drawn may be missing from a later version of the game.
int LoopLevelData::GetNextLoopLevelId() {
    if (curPoolIndex == -1) playCount += 1;
    if (const LoopLevelInfo* now = pool();
        curLevelID != -1 && now && std::ranges::find(now->levelIds, curLevelID.get()) == now->levelIds.end())
        drawLevel();
    if (curLevelID != -1) return curLevelID;

    curPoolIndex += 1;
    if (curPoolIndex >= LoopLevelConfMan::Instance().GetPoolCount(isFirstPlay())) {
        curPoolIndex = 0;
        loopCount += 1;
        if (isFirstPlay()) playCount += 1;  // its pools don't come again
    }
    curLevelIndex += 1;
    drawLevel();
    return curLevelID;
}

void LoopLevelData::drawLevel() {
    const LoopLevelInfo* from = pool();
    if (!from || from->levelIds.empty()) return curLevelID.reset();
    curLevelID = from->levelIds[size_t(platform::Random::shared().range(0, int(from->levelIds.size())))];
    curLevelDifficulty = int(from->GetDifficulty());
}

levelDifficulty LoopLevelData::difficulty() const { return levelDifficulty(curLevelDifficulty.get()); }

float LoopLevelData::GetCurScoreMul() const {
    const LoopLevelInfo* from = pool();
    return from ? from->GetScoreMul(difficulty()) : 1;
}

void LoopLevelData::CompletLevel(int levelStars) {
    passLevelAddCrownNum = levelStars;
    crownCount += levelStars;
    ServerEventProcess::SendCrownCountToServer(crownCount);
    curLevelID.reset();
}

LoopLevelData::Way LoopLevelData::nextAward() const {
    const LoopLevelAwardInfoEx next = LoopLevelAwardConfMan::Instance().GetInfo(crownUsedCount);
    return {std::clamp(shownCrowns() - next.startCrownCount, 0, next.needCrowCount), next.needCrowCount};
}

std::vector<LoopLevelAwardInfoEx> LoopLevelData::GetAwards() const {
    return LoopLevelAwardConfMan::Instance().GetUnGetAwardCount(crownUsedCount, shownCrowns());
}

void LoopLevelData::takeAwards() {
    std::vector<engine::GameItemConf> goods;
    for (const LoopLevelAwardInfoEx& chest : GetAwards()) {
        engine::GameItemConf::MergeGameItemConf(goods, chest.awardItems);
        crownUsedCount = chest.startCrownCount + chest.needCrowCount;
    }
    if (!goods.empty())
        GiftControl::Give({.window = rewardChest,
                           .goods = goods,
                           .source = engine::GameEnum::OutputType::loopLevel,
                           .title = "IDS_CROWN_LEVELS_1"});
}

void LoopLevelData::beginPeriod() {
    passLevelAddCrownNum = 0;
    takeAwards();
    Reset();
}

void LoopLevelData::OpenActivity(int newIndex) {
    beginPeriod();
    openIndex = newIndex;
    Kw_ServerGameData& server = Kw_ServerGameData::Instance();
    server.crownCount = server.crownRank = server.curCrownGroupRank = 0;
    server.crownRankings.clear();
    server.crownGroupRankings.clear();
}

void LoopLevelData::Reset() {
    for (engine::Stored<int>* value :
         {&crownCount, &crownUsedCount, &curLevelID, &curLevelDifficulty, &curLevelIndex, &curPoolIndex,
          &poolIndexEntered, &loopCount, &inCrownMap})
        value->reset();
    passLevelAddCrownNum = 0;
}

}  // namespace game
