// Crown levels: their tables, their rounds, what crowns bring, and what the game's server adds.
#include "game/events/crown_levels/crown_levels.h"

#include "engine/board/board.h"
#include "game/events/server_requests.h"
#include "game/hooks.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "game/map/map_scene.h"
#include "game/online/player_account.h"
#include "game/online/server_game_data.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/stand_in.h"
#include "tables/LoopLevelAward_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;

TEST(LevelPools, NameEachLevelOnce) {
    const struct {
        const char* pool;
        std::vector<int> levels;
    } cases[] = {{"1,3-5,4,7", {1, 3, 4, 5, 7}}, {",,2,", {2}}, {"5-3", {}}, {"1-2-3,x,-4", {}}, {"", {}}};
    for (const auto& [pool, levels] : cases) EXPECT_EQ(levelIdsOf(pool), levels) << pool;
    EXPECT_EQ(DifficultyWeights().drawDifficulty(), engine::GameEnum::LevelDifficulty::hard);
}

TEST(CrownChests, ComeOnceAndThenAgainAndAgain) {
    using Rows = std::vector<std::pair<int, int>>;
    const auto chests = [](const Rows& rows) {
        MadeTable<LoopLevelAwardListFlatBuf> table;
        for (const auto& [type, crowns] : rows)
            table.row([&](auto& row) { row.add_ConfigType(type), row.add_CrownCount(crowns); });
        CrownChestTable made;
        made.load(table.file());
        return made;
    };
    const CrownChestTable both = chests({{0, 10}, {0, 25}, {0, 45}, {1, 5}, {1, 20}}),
                          once = chests({{0, 10}}), again = chests({{1, 4}}), none = chests({});
    const struct {
        const CrownChestTable& table;
        int crowns, start, need;
    } cases[] = {{both, 0, 0, 10},  {both, 30, 25, 20}, {both, 45, 45, 5}, {both, 52, 50, 15},
                 {both, 65, 65, 5}, {both, 70, 70, 15}, {once, 9, 0, 10},  {once, 10, 10, 0},
                 {again, 9, 8, 4},  {none, 7, 0, 0}};
    for (const auto& row : cases) {
        const CrownChest next = row.table.find(row.crowns);
        EXPECT_EQ(std::pair(next.crownsBefore, next.crownsNeeded), std::pair(row.start, row.need))
            << row.crowns;
    }
    EXPECT_EQ(both.chestsBetween(0, 30).size(), 2u);
    EXPECT_EQ(both.chestsBetween(45, 90).size(), 5u);
    EXPECT_EQ(once.chestsBetween(0, 90).size(), 1u);
}

class CrownLevelsEvent : public StartedGame {
  protected:
    CrownLevelsEvent() {
        last = Player::instance().mapLevels;
        player().openedLevel = player().completedLevel = last;
        Clock::shared().useFixed(DateTime::of(2024, 5, 1, 12));  // Wednesday
        LiveEvent::beginPeriods();
    }
    ~CrownLevelsEvent() override {
        dropStandIn("server");
        ServerGameData::instance() = {};
        PlayerAccount::instance().token.clear();
    }

    static CrownLevelData& data() { return CrownLevelData::instance(); }
    static void win(int levels, int stars = 3) {
        for (; levels > 0; --levels) {
            data().drawLevelToPlay();
            data().completeLevel(stars);
            data().crownsToShow = 0;  // the map has shown them
        }
    }
    static void askServer() {
        ServerRequests::requestEvents();
        for (int i = 0; i < 20; ++i) MainThreadQueue::shared().pump();
    }

    int last = 0;
};

TEST_F(CrownLevelsEvent, OpenWithTheLastLevel) {
    EXPECT_TRUE(CrownLevels::isOpen());
    player().completedLevel = last - 1;
    EXPECT_FALSE(CrownLevels::isOpen());
    ServerGameData::instance().minPlayCrownLevel = 70;  // as it wishes
    EXPECT_TRUE(CrownLevels::isOpen());
}

TEST_F(CrownLevelsEvent, StayOpenWhenTheRoadGrows) {
    for (const bool finished : {false, true}) {
        player().completedLevel = finished ? last - 20 : last - 21;
        data().inCrownMap = 1;
        Hooks::roadGrows(last - 20);
        EXPECT_EQ(CrownLevels::isOpen(), finished);
        EXPECT_EQ(CrownLevels::showsMap(), false) << "the new levels are on the road";
    }
}

TEST_F(CrownLevelsEvent, GoFromPoolToPoolWithEachLevelWon) {
    const int firstPools = CrownLevelTable::instance().poolCount(true);
    const int level = data().levelToPlay();
    EXPECT_GT(level, 0);
    EXPECT_EQ(data().levelToPlay(), level) << "until it is won";
    EXPECT_EQ(data().levelIndex, 1);
    data().levelId = 9999;  // isn't there any more
    EXPECT_NE(data().levelToPlay(), 9999);
    EXPECT_EQ(data().levelIndex, 1);

    win(firstPools);
    data().drawLevelToPlay();
    EXPECT_EQ(data().levelIndex, firstPools + 1);
    EXPECT_EQ(data().poolIndex, 0);
    EXPECT_EQ(data().playCount, 2) << "the easy ones don't come again";
    win(CrownLevelTable::instance().poolCount(false));
    data().drawLevelToPlay();
    EXPECT_EQ(data().poolIndex, 0);
    EXPECT_EQ(data().loopCount, 2);
}

TEST_F(CrownLevelsEvent, ChestsPayOnceAndAreGivenWhenThePeriodEnds) {
    auto coins = [before = 0]() mutable {
        return player().coins() - std::exchange(before, player().coins());
    };
    win(1, 2);
    EXPECT_TRUE(data().fullChests().empty());
    EXPECT_EQ(data().nextAward().done, 2);
    win(1, 2);
    EXPECT_EQ(data().fullChests().size(), 1u);
    for (int taps = 0; taps < 2; ++taps) data().takeAwards();
    EXPECT_EQ(coins(), 50);
    EXPECT_EQ(data().nextAward().done, 1);

    win(2);
    Clock::shared().moveWallClock(7 * 86400);
    for (int openings = 0; openings < 2; ++openings) LiveEvent::beginPeriods();
    EXPECT_EQ(coins(), 50);
    EXPECT_EQ(data().crownCount, 0);
    EXPECT_EQ(data().nextAward().done, 0);
}

TEST_F(CrownLevelsEvent, AreRankedByTheServerWhosePeriodsHold) {
    EXPECT_FALSE(CrownLevels::areRanked());
    setStandIn("server", StandInAnswer::ok);
    EXPECT_FALSE(CrownLevels::isOpen()) << "until it has answered";
    askServer();
    ASSERT_TRUE(CrownLevels::areRanked());
    const int period = data().openIndex;
    EXPECT_GT(period, 0);
    win(10);
    askServer();
    const ServerGameData& server = ServerGameData::instance();
    EXPECT_EQ(server.crownGroupRank, 2);
    ServerRequests::requestCrownGroupRanking();
    askServer();
    ASSERT_EQ(server.crownGroupRankings.size(), 30u);
    EXPECT_EQ(server.crownGroupRankings[1].count, 30);
    data().takeAwards();

    Clock::shared().moveWallClock(2 * 86400);
    askServer();
    EXPECT_EQ(data().openIndex, period + 1);
    EXPECT_EQ(data().crownCount, 0);
    EXPECT_EQ(CrownLevels::groupPrizeRank(), 2);
    const int coins = player().coins();
    for (int taps = 0; taps < 2; ++taps) ServerRequests::askCrownGroupAward();
    askServer();
    EXPECT_EQ(player().coins() - coins, crownGroupAward(2)->front().count);
    EXPECT_EQ(CrownLevels::groupPrizeRank(), 0);
}

// Events whose windows have a "Play" want a level that counts as new.
TEST_F(CrownLevelsEvent, AreWhereWindowsLeadAfterTheLastLevel) {
    const auto plays = [&](const char* map, int opened, int completed) {
        World::shared().clear();
        player().openedLevel = opened;
        player().completedLevel = completed;
        loadScene(map);
        runFrames(2);
        MapScene::instance->playNewLevel();
        return engine::LevelStart::chosen.number;
    };
    EXPECT_EQ(plays("LevelMap 1", 45, 44), 45) << "from another page";
    EXPECT_EQ(plays("LevelMap 4", last, last), data().levelId);
    EXPECT_NE(engine::LevelStart::chosen.number, last);
}

// Levels of the road teach there, but not those who know all of it.
TEST_F(CrownLevelsEvent, TeachNothing) {
    using enum engine::GameEnum::LevelCategory;
    withLessons();
    engine::LevelStart::chosen.number = 33;
    for (const auto category : {normal, loop, tower}) {
        engine::LevelStart::chosen.kind = category;
        EXPECT_EQ(engine::LevelStart::chosen.hasTutorial(), category == normal);
    }
    engine::LevelStart::chosen.kind = normal;
    engine::BoardHooks::instance().hasLesson = nullptr;
}
