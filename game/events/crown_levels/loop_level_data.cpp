#include "game/events/crown_levels/loop_level_data.h"

#include <algorithm>

#include "engine/board/board_state.h"
#include "engine/core/output_type.h"
#include "engine/core/player.h"
#include "game/events/server_requests.h"
#include "game/home/gift_window.h"
#include "game/hooks.h"
#include "game/online/server_game_data.h"

namespace game {

static const Hooks::Fill logID(Hooks::crownLevelLogID,
                               [] { return 30000 + LoopLevelData::instance().poolIndex; });

// Who has won all levels keeps the crown levels, and finds the road's new ones on its map.
static const Hooks::Fill stayOpen(Hooks::roadGrows, [](int lastBefore) {
    if (engine::Player::instance().completedLevel < lastBefore) return;
    LoopLevelData::instance().kept = 1;
    LoopLevelData::instance().inCrownMap = 0;
});

using engine::GameEnum::LevelDifficulty;

// Until the server has named a level it takes them all.
bool LoopLevelData::isReached() {
    const int named = ServerGameData::instance().minPlayCrownLevel;
    const int last = engine::Player::instance().mapLevels;
    const int needed = named > 0 ? named : last;
    return last > 0 && (instance().kept == 1 || engine::Player::instance().completedLevel >= needed);
}

const LoopLevelInfo* LoopLevelData::pool() const {
    return LoopLevelTable::instance().find(isFirstPlay(), poolIndex);
}

// A level that was drawn may be missing from a later version of the game.
int LoopLevelData::levelToPlay() {
    if (poolIndex == -1) playCount += 1;
    if (const LoopLevelInfo* now = pool();
        levelId != -1 && now && std::ranges::find(now->levelIds, levelId.get()) == now->levelIds.end())
        drawLevel();
    if (levelId != -1) return levelId;

    poolIndex += 1;
    if (poolIndex >= LoopLevelTable::instance().poolCount(isFirstPlay())) {
        poolIndex = 0;
        loopCount += 1;
        if (isFirstPlay()) playCount += 1;  // its pools don't come again
    }
    levelIndex += 1;
    drawLevel();
    return levelId;
}

void LoopLevelData::drawLevel() {
    const LoopLevelInfo* from = pool();
    if (!from || from->levelIds.empty()) return levelId.reset();
    levelId = from->levelIds[size_t(platform::Random::shared().range(0, int(from->levelIds.size())))];
    storedDifficulty = int(from->drawDifficulty());
}

LevelDifficulty LoopLevelData::difficulty() const { return LevelDifficulty(storedDifficulty.get()); }

float LoopLevelData::scoreFactor() const {
    const LoopLevelInfo* from = pool();
    return from ? from->scoreFactorOf(difficulty()) : 1;
}

void LoopLevelData::completeLevel(int levelStars) {
    passLevelAddCrownNum = levelStars;
    crownCount += levelStars;
    ServerRequests::sendCrownCount(crownCount);
    levelId.reset();
}

LoopLevelData::Way LoopLevelData::nextAward() const {
    const LoopLevelAwardInfoEx next = LoopLevelAwardTable::instance().find(crownUsedCount);
    return {std::clamp(shownCrowns() - next.startCrownCount, 0, next.needCrowCount), next.needCrowCount};
}

std::vector<LoopLevelAwardInfoEx> LoopLevelData::fullChests() const {
    return LoopLevelAwardTable::instance().chestsBetween(crownUsedCount, shownCrowns());
}

void LoopLevelData::takeAwards() {
    std::vector<engine::GoodsItem> goods;
    for (const LoopLevelAwardInfoEx& chest : fullChests()) {
        engine::GoodsItem::addTo(goods, chest.awardItems);
        crownUsedCount = chest.startCrownCount + chest.needCrowCount;
    }
    if (!goods.empty())
        GiftWindow::give({.window = rewardChest,
                          .goods = goods,
                          .source = engine::GameEnum::OutputType::loopLevel,
                          .title = "IDS_CROWN_LEVELS_1"});
}

void LoopLevelData::beginPeriod() {
    passLevelAddCrownNum = 0;
    takeAwards();
    reset();
}

void LoopLevelData::begin(int newIndex) {
    beginPeriod();
    openIndex = newIndex;
    ServerGameData& server = ServerGameData::instance();
    server.crownCount = server.crownRank = server.crownGroupRank = 0;
    server.crownRankings.clear();
    server.crownGroupRankings.clear();
}

void LoopLevelData::reset() {
    for (engine::Stored<int>* value : {&crownCount, &crownUsedCount, &levelId, &storedDifficulty, &levelIndex,
                                       &poolIndex, &poolIndexEntered, &loopCount, &inCrownMap})
        value->reset();
    passLevelAddCrownNum = 0;
}

}  // namespace game
