// The turtle race and the King's Cup, which the game's server runs: from the first level to the prize.
#include "engine/core/feature.h"
#include "game/events/king_cup/king_cup_data.h"
#include "game/events/server_requests.h"
#include "game/events/turtle_race/turtle_data.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "game/live/live_event.h"
#include "game/online/player_account.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/stand_in.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using Stand = TurtleData::Stand;

class ServerRaceEvents : public StartedGame {
  protected:
    ServerRaceEvents() {
        reset();
        setStandIn("server", StandInAnswer::ok);
        player().openedLevel = 60;
        EventTrials::open(Feature::turtleRace);
        EventTrials::open(Feature::GoldenCupRace);
        askServer();
    }
    ~ServerRaceEvents() override {
        dropStandIn("server");
        reset();
    }
    static void reset() {
        PlayerAccount::instance().token.clear();
        race() = {};
        cup() = {};
    }
    static TurtleData& race() { return TurtleData::instance(); }
    static KingCupData& cup() { return KingCupData::instance(); }

    static void hear() {
        for (int i = 0; i < 20; ++i) MainThreadQueue::shared().pump();
    }
    static void askServer() {
        ServerRequests::requestEvents();
        hear();
    }
    static void win(int levels) {
        for (; levels > 0; --levels)
            LevelEvent::tellWon({.number = 60, .loop = levels % 2 == 0, .highest = true});
        // These don't count.
        LevelEvent::tellWon({.number = 1, .tower = true});
        LevelEvent::tellWon({.number = 1});
        hear();
        askServer();
    }
    static void nextPeriod() {
        Clock::shared().moveWallClock(2 * 86400);
        askServer();
    }
    int coinsSince() { return player().coins() - std::exchange(coins_, player().coins()); }

  private:
    int coins_ = 0;
};

TEST_F(ServerRaceEvents, TurtlesRunToTheirPrizeOnce) {
    EXPECT_GT(race().period.secondsLeft(), 0);
    EXPECT_EQ(race().stand(), Stand::none);
    ServerRequests::startTurtleRace();
    hear();
    ASSERT_EQ(race().stand(), Stand::running);
    EXPECT_EQ(race().turtleRaceRankings.size(), TurtleData::lanes);

    EXPECT_FALSE(race().hasNews());
    win(14);
    EXPECT_EQ(race().stand(), Stand::running) << "another one is there already";
    EXPECT_TRUE(race().hasNews()) << "the turtle's steps are still to be seen";
    EXPECT_FALSE(race().hasPrize());
    win(1);
    ASSERT_EQ(race().stand(), Stand::won);
    EXPECT_EQ(race().turtleRaceRankings[0].rank, 2);
    TurtleData::setShown(0, 15);
    EXPECT_FALSE(race().hasNews()) << "the prize waits behind the button";

    StandInControl::find("server")->answer = StandInAnswer::fail;
    ServerRequests::claimTurtleRaceAward();
    hear();
    EXPECT_EQ(coinsSince(), 0);
    EXPECT_TRUE(race().hasPrize()) << "without an answer it waits";
    StandInControl::find("server")->answer = StandInAnswer::ok;
    for (int taps = 0; taps < 2; ++taps) ServerRequests::claimTurtleRaceAward();
    hear();
    EXPECT_EQ(coinsSince(), TurtleData::prizeOf(2)->front().count);
    EXPECT_EQ(race().stand(), Stand::none);
    EXPECT_EQ(TurtleData::shown(0), 0);

    ServerRequests::startTurtleRace();
    hear();
    win(2);
    nextPeriod();
    EXPECT_EQ(race().stand(), Stand::over);
    EXPECT_TRUE(race().hasPrize());
}

// The claim arrives, and its answer doesn't.
TEST_F(ServerRaceEvents, PrizesComeAlsoWhenAnAnswerIsLost) {
    ServerRequests::startTurtleRace();
    hear();
    win(15);
    ASSERT_EQ(race().stand(), Stand::won);
    StandInControl::find("server")->answer = StandInAnswer::late;
    ServerRequests::claimTurtleRaceAward();
    EXPECT_TRUE(ServerRequests::hasPressedClaim(Feature::turtleRace));
    runSeconds(StandInControl::lateness + 1);
    EXPECT_EQ(coinsSince(), 0);
    StandInControl::find("server")->answer = StandInAnswer::ok;
    ServerRequests::requestEvents();
    EXPECT_FALSE(ServerRequests::hasPressedClaim(Feature::turtleRace)) << "it comes by itself";
    hear();
    askServer();
    EXPECT_EQ(coinsSince(), TurtleData::prizeOf(2)->front().count);
    EXPECT_EQ(race().stand(), Stand::none);
}

TEST_F(ServerRaceEvents, TheCupRanksWinsUntilItsPeriodEnds) {
    EXPECT_FALSE(cup().isRanked());
    const auto opensItself = [] {
        return LiveEvent::find(Feature::GoldenCupRace)->record.opensItself(LiveEvent::Moment::launch);
    };
    EXPECT_TRUE(opensItself()) << "a new cup invites";
    cup().offeredRound = cup().period.openIndex;
    EXPECT_FALSE(opensItself()) << "once";
    MapMemory::instance().eventGains.clear();
    win(10);
    EXPECT_EQ(cup().kingCupInfo.count, 10);
    EXPECT_EQ(cup().kingCupInfo.rank, 7);
    EXPECT_FALSE(cup().isOver());
    EXPECT_TRUE(MapMemory::instance().eventGains.contains(Feature::GoldenCupRace)) << "the map shows it";
    ServerRequests::askForKingCupGroup();
    hear();
    ASSERT_EQ(cup().group.size(), 30u);
    EXPECT_EQ(cup().group[6].count, 10);

    EXPECT_FALSE(opensItself());
    nextPeriod();
    EXPECT_TRUE(cup().isOver());
    EXPECT_TRUE(opensItself()) << "the winner is told";
    cup().toldRound = cup().kingCupInfo.round;
    EXPECT_FALSE(opensItself()) << "once";
    ServerRequests::claimKingCupAward();
    hear();
    EXPECT_EQ(coinsSince(), KingCupData::prizeOf(4)->front().count);
    EXPECT_FALSE(cup().isRanked());
    EXPECT_EQ(KingCupData::prizeOf(10), KingCupData::prizeOf(4));
    for (const int place : {0, 11}) EXPECT_FALSE(KingCupData::prizeOf(place)) << place;
}
