// Passes: the rules of their nodes, and the season and the festivals with the game's own tables.
#include "game/events/passes/pass.h"

#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "game/live/live_event.h"
#include "game/online/player_account.h"
#include "game/shop/products.h"
#include "tables/Season_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using engine::GameEnum::GoodsType;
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
    EXPECT_EQ(pass.nodes[2].more, 4);
}

class Passes : public StartedGame {
  protected:
    Passes() {
        player().openedLevel = 60;
        player().completedLevel = 59;
        for (Feature event : {Feature::season, Feature::Christmas}) act(event, "on");
    }

    static Pass& season() { return Pass::of(Feature::season); }
    static Pass& christmas() { return Pass::of(Feature::Christmas); }
    static const PassNodeInfo& node(const Pass& pass, int index) { return pass.info()->nodes[size_t(index)]; }
    static void act(Feature event, const char* word, int count = 1) {
        ASSERT_TRUE(EventTrials::act(event, word, count)) << word;
    }
    static int coinsIn(const Pass::Goods& goods) {
        int coins = 0;
        for (const auto& good : goods) coins += good.type() == GoodsType::gold ? good.count : 0;
        return coins;
    }
    static int currentSeason() { return season().info()->id; }
};

TEST_F(Passes, GiveEachPrizeOnce) {
    const PassNodeInfo &first = node(season(), 0), &second = node(season(), 2);
    EXPECT_EQ(season().stateOf(second, false, season().itemCount()), State::normal);
    EXPECT_TRUE(season().take(second, false).empty());
    act(Feature::season, "give", second.needCount);
    for (int i = 0; i < 2; ++i) season().take(second, false);
    EXPECT_EQ(player().coins(), coinsIn(second.normalAwards));
    EXPECT_EQ(season().stateOf(second, false, season().itemCount()), State::got);
    EXPECT_TRUE(season().take(second, true).empty()) << "it wasn't bought";
    EXPECT_EQ(season().unclaimedAwardCount(), 2);

    for (int i = 0; i < 2; ++i) EXPECT_TRUE(Products::give("season"));
    EXPECT_EQ(player().coins(), coinsIn(second.normalAwards) + coinsIn(first.vipAwards));
    EXPECT_EQ(PlayerLives::instance().life(), 8);
    EXPECT_EQ(PlayerAccount::instance().playerInfo.headFrameID, int(GoodsType::seasonHeadFrame1));
    EXPECT_EQ(season().unclaimedAwardCount(), 4);
}

TEST_F(Passes, GiveWhatIsLeftAtTheirEndAndBeginAnew) {
    act(Feature::season, "give", node(season(), 2).needCount);
    Products::give("season");
    const int bought = player().coins();
    int left = 0;
    for (int i = 0; i < 3; ++i) left += coinsIn(node(season(), i).normalAwards);
    for (int i = 1; i < 3; ++i) left += coinsIn(node(season(), i).vipAwards);
    act(Feature::season, "end");
    EXPECT_EQ(player().coins(), bought + left);
    EXPECT_EQ(currentSeason(), 2);
    EXPECT_FALSE(season().isUsed());
    EXPECT_EQ(PlayerAccount::instance().playerInfo.headFrameID, int(GoodsType::headFrame1));
    act(Feature::season, "next");
    EXPECT_EQ(currentSeason(), 1) << "the last one waits for another behind it";

    act(Feature::Christmas, "give", 1000);
    act(Feature::Christmas, "reset");
    EXPECT_EQ(christmas().unclaimedAwardCount(), 0);
    act(Feature::Christmas, "next");
    EXPECT_EQ(player().coins(), bought + left + coinsIn(node(season(), 0).normalAwards))
        << "a wipe leaves nothing; the season's first gift is for everybody";
}

TEST_F(Passes, OfFestivalsBringTheirPrizesWhenTheyArePaidLate) {
    const auto paid = [&](int nodes) {
        int coins = 0;
        for (int i = 0; i < nodes; ++i) coins += coinsIn(node(christmas(), i).vipAwards);
        return coins;
    };
    for (const auto& [items, nodes] : {std::pair(node(christmas(), 4).needCount, 5), {0, 1}}) {
        act(Feature::Christmas, "reset");
        act(Feature::Christmas, "on");
        act(Feature::Christmas, "give", items);
        act(Feature::Christmas, "end");
        const int before = player().coins();
        EXPECT_TRUE(Products::give("Christmas"));
        EXPECT_EQ(player().coins() - before, paid(nodes)) << items;
        EXPECT_FALSE(christmas().isUsed()) << "nothing is left for the next one to clear";
    }
}

TEST_F(Passes, ThatWerePaidAreBackWhenTheClockHadRunAhead) {
    constexpr double month = 30 * 86400;
    platform::Clock::shared().useFixed(DateTime::of(2026, 12, 24));
    for (Feature event : {Feature::season, Feature::Christmas}) act(event, "auto");
    LiveEvent::beginPeriods();
    for (Pass* pass : {&season(), &christmas()}) {
        pass->collect(node(*pass, 3).needCount);
        Products::give(pass->kind.product);
    }
    platform::Clock::shared().moveWallClock(month);
    LiveEvent::beginPeriods();
    EXPECT_EQ(currentSeason(), 2);
    EXPECT_FALSE(season().isVip() || christmas().isVip());
    const int coins = player().coins();

    platform::Clock::shared().moveWallClock(-month);
    for (int i = 0; i < 2; ++i) LiveEvent::beginPeriods();
    EXPECT_EQ(currentSeason(), 1);
    for (const Pass* pass : {&season(), &christmas()}) {
        EXPECT_TRUE(pass->isVip());
        EXPECT_EQ(pass->itemCount(), node(*pass, 3).needCount);
        EXPECT_EQ(pass->unclaimedAwardCount(), 0) << "its prizes were given";
    }
    EXPECT_EQ(player().coins(), coins);
    EXPECT_EQ(PlayerAccount::instance().playerInfo.headFrameID, int(GoodsType::seasonHeadFrame1));
}

TEST_F(Passes, OutlastAClockThatIsBehindOnce) {
    act(Feature::season, "auto");
    const int items = node(season(), 3).needCount;
    const struct {
        DateTime clock;
        int season;
        bool paid;
        int items, collected = 0;
    } starts[] = {
        {DateTime::of(2027, 1, 15), 1, false, 0, items},  // and it is bought
        {DateTime::of(2026, 6, 1), 1, true, items},
        {DateTime::of(2027, 1, 16), 1, true, items},
        {DateTime::of(2027, 2, 12), 2, false, 0, 2},
        {DateTime::of(2027, 2, 11), 2, false, 2},  // who flies west
        {DateTime::of(2027, 2, 12), 2, false, 2},
        {DateTime::of(2027, 2, 9), 1, true, items},  // perhaps it had run ahead
        {DateTime::of(2027, 2, 20), 2, false, 2},
        {DateTime::of(2027, 3, 12), 1, false, 0},
    };
    for (const auto& start : starts) {
        platform::Clock::shared().useFixed(start.clock);
        for (int i = 0; i < 2; ++i) LiveEvent::beginPeriods();
        EXPECT_EQ(std::tuple(currentSeason(), season().isVip(), season().itemCount()),
                  std::tuple(start.season, start.paid, start.items))
            << start.clock.text();
        season().collect(start.collected);
        if (&start == starts) Products::give("season");
    }
}

TEST_F(Passes, TakeThingsUntilTheyAreFull) {
    const LevelResult won{.number = 60, .highest = true, .firstPass = true, .opensNext = true};
    const int most = christmas().info()->maxItemCount;
    act(Feature::Christmas, "give", most - 1);
    for (int i = 0; i < 2; ++i) LevelEvent::tellWon(won);
    EXPECT_EQ(christmas().itemCount(), most);
    EXPECT_EQ(season().itemCount(), 2);
    EXPECT_EQ(christmas().displayItemCount(), 0) << "its window has yet to show them";
}

TEST_F(Passes, ReadWhatIsStored) {
    act(Feature::season, "give", 50);
    platform::Settings::shared().setText("seasondata_awardstate", "0,1;0,0;1,0;1,1;;3;x,1;2,1,1;4,1;");
    std::vector<int> got;
    for (const PassNodeInfo& one : season().info()->nodes)
        if (season().stateOf(one, false, 50) == State::got) got.push_back(one.index);
    EXPECT_THAT(got, testing::ElementsAre(0, 4)) << "the first entry of a node counts";
}
