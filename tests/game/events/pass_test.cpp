// Passes: the rules of their nodes, and the season and the festivals with the game's own tables.
#include "game/events/passes/pass.h"

#include <gmock/gmock.h>

#include "engine/core/goods_type.h"
#include "engine/core/switch_type.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "game/online/player_account.h"
#include "game/shop/products.h"
#include "tables/Season_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::GoodsType;
using engine::GameEnum::SwitchType;
using State = Pass::PrizeState;

TEST(PassNodes, OpenOneAfterTheOther) {
    MadeTable<SeasonListFlatBuf> table;
    for (const auto& [id, index, need] : {std::tuple(1, 0, 0), {1, 1, 3}, {2, 0, 2}, {1, 2, 7}})
        table.row([&](auto& row) { row.add_ID(id), row.add_Index(index), row.add_ACount(need); });
    PassTable passes;
    passes.load<SeasonListFlatBuf>(table.file());
    EXPECT_EQ(passes.count(), 2);
    const PassInfo& pass = *passes.find(1);
    EXPECT_EQ(pass.maxItemCount, 7);
    for (const auto& [items, next] : {std::pair(0, 1), {2, 1}, {3, 2}, {6, 2}, {7, -1}, {99, -1}}) {
        const PassNodeInfo* node = pass.nextNode(items);
        EXPECT_EQ(node ? node->index : -1, next) << items;
    }
    EXPECT_EQ(pass.nodeList[2].fragmentNum, 4);
}

class Passes : public StartedGame {
  protected:
    Passes() {
        player().openedLevel = 60;
        player().completedLevel = 59;
        for (SwitchType event : {SwitchType::season, SwitchType::Christmas}) act(event, "on");
    }

    static Pass& season() { return Pass::of(SwitchType::season); }
    static Pass& christmas() { return Pass::of(SwitchType::Christmas); }
    static const PassNodeInfo& node(const Pass& pass, int index) {
        return pass.info()->nodeList[size_t(index)];
    }
    static void act(SwitchType event, const char* word, int count = 1) {
        ASSERT_TRUE(EventTrials::act(event, word, count)) << word;
    }
    static int coinsIn(const Pass::Goods& goods) {
        int coins = 0;
        for (const auto& good : goods) coins += good.type() == GoodsType::gold ? good.num : 0;
        return coins;
    }
    static int currentSeason() { return season().info()->id; }
};

TEST_F(Passes, GiveEachPrizeOnce) {
    const PassNodeInfo &first = node(season(), 0), &second = node(season(), 2);
    EXPECT_EQ(season().stateOf(second, false, season().itemCount()), State::normal);
    EXPECT_TRUE(season().take(second, false).empty());
    act(SwitchType::season, "give", second.needCount);
    for (int i = 0; i < 2; ++i) season().take(second, false);
    EXPECT_EQ(player().coins(), coinsIn(second.normalAwardInfo));
    EXPECT_EQ(season().stateOf(second, false, season().itemCount()), State::got);
    EXPECT_TRUE(season().take(second, true).empty()) << "it wasn't bought";
    EXPECT_EQ(season().unclaimedAwardCount(), 2);

    for (int i = 0; i < 2; ++i) EXPECT_TRUE(Products::give("season"));
    EXPECT_EQ(player().coins(), coinsIn(second.normalAwardInfo) + coinsIn(first.vipAwardInfo));
    EXPECT_EQ(engine::PlayerLives::instance().life(), 8);
    EXPECT_EQ(PlayerAccount::instance().playerInfo.headFrameID, int(GoodsType::seasonHeadFrame1));
    EXPECT_EQ(season().unclaimedAwardCount(), 4);
}

TEST_F(Passes, GiveWhatIsLeftAtTheirEndAndBeginAnew) {
    act(SwitchType::season, "give", node(season(), 2).needCount);
    Products::give("season");
    const int bought = player().coins();
    int left = 0;
    for (int i = 0; i < 3; ++i) left += coinsIn(node(season(), i).normalAwardInfo);
    for (int i = 1; i < 3; ++i) left += coinsIn(node(season(), i).vipAwardInfo);
    act(SwitchType::season, "end");
    EXPECT_EQ(player().coins(), bought + left);
    EXPECT_EQ(currentSeason(), 2);
    EXPECT_FALSE(season().isUsed());
    EXPECT_EQ(PlayerAccount::instance().playerInfo.headFrameID, int(GoodsType::headFrame1));
    act(SwitchType::season, "next");
    EXPECT_EQ(currentSeason(), 1) << "the last one waits for another behind it";

    act(SwitchType::Christmas, "give", 1000);
    act(SwitchType::Christmas, "reset");
    EXPECT_EQ(christmas().unclaimedAwardCount(), 0);
    act(SwitchType::Christmas, "next");
    EXPECT_EQ(player().coins(), bought + left + coinsIn(node(season(), 0).normalAwardInfo))
        << "a wipe leaves nothing; the season's first gift is for everybody";
}

TEST_F(Passes, OfFestivalsBringTheirPrizesWhenTheyArePaidLate) {
    const auto paid = [&](int nodes) {
        int coins = 0;
        for (int i = 0; i < nodes; ++i) coins += coinsIn(node(christmas(), i).vipAwardInfo);
        return coins;
    };
    for (const auto& [items, nodes] : {std::pair(node(christmas(), 4).needCount, 5), {0, 1}}) {
        act(SwitchType::Christmas, "reset");
        act(SwitchType::Christmas, "on");
        act(SwitchType::Christmas, "give", items);
        act(SwitchType::Christmas, "end");
        const int before = player().coins();
        EXPECT_TRUE(Products::give("Christmas"));
        EXPECT_EQ(player().coins() - before, paid(nodes)) << items;
        EXPECT_FALSE(christmas().isUsed()) << "nothing is left for the next one to clear";
    }
}

TEST_F(Passes, TakeThingsUntilTheyAreFull) {
    const LevelResult won{.number = 60, .highest = true, .firstPass = true, .opensNext = true};
    const int most = christmas().info()->maxItemCount;
    act(SwitchType::Christmas, "give", most - 1);
    for (int i = 0; i < 2; ++i) LevelEvent::tellWon(won);
    EXPECT_EQ(christmas().itemCount(), most);
    EXPECT_EQ(season().itemCount(), 2);
    EXPECT_EQ(christmas().displayItemCount(), 0) << "its window has yet to show them";
}

TEST_F(Passes, ReadWhatIsStored) {
    act(SwitchType::season, "give", 50);
    platform::Settings::shared().setText("seasondata_awardstate", "0,1;0,0;1,0;1,1;;3;x,1;2,1,1;4,1;");
    std::vector<int> got;
    for (const PassNodeInfo& one : season().info()->nodeList)
        if (season().stateOf(one, false, 50) == State::got) got.push_back(one.index);
    EXPECT_THAT(got, testing::ElementsAre(0, 4)) << "the first entry of a node counts";
}
