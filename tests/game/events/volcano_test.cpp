// The volcano trip: its rules by themselves, and a whole trip with the game's own flow.
#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "game/events/volcano/volcano_data.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using platform::DateTime;

TEST(VolcanoRun, LastsADayAndIsOfferedOnceADay) {
    const auto at = [](const char* text) {
        DateTime date;
        EXPECT_TRUE(DateTime::parse(text, date)) << text;
        return date;
    };
    const VolcanoRun begun = VolcanoRun::begin(at("2026/03/02 23:00:00"));
    VolcanoRun won = begun;
    won.state = VolcanoRun::completed;
    const struct {
        VolcanoRun run;
        const char* now;
        VolcanoRun::State state;
        int left;
    } rows[] = {
        {{}, "2026/03/02 22:00:00", VolcanoRun::notStart, 7200},
        {begun, "2026/03/03 22:59:59", VolcanoRun::started, 1},
        {begun, "2026/03/03 23:00:00", VolcanoRun::timedOut, 0},
        {begun, "2026/03/09 12:00:00", VolcanoRun::timedOut, 0},
        {begun, "2026/03/11 12:00:00", VolcanoRun::notStart, 12 * 3600},
        {won, "2026/03/02 23:59:00", VolcanoRun::completed, 60},
        {won, "2026/03/03 01:00:00", VolcanoRun::notStart, 23 * 3600},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(row.run.asOf(at(row.now)).state, row.state) << row.now;
        EXPECT_EQ(row.run.secondsLeft(at(row.now)), row.left) << row.now;
    }
}

TEST(VolcanoRun, LosesPlayersWithEachLevel) {
    platform::Random random(5);
    for (int trip = 0; trip < 200; ++trip) {
        const int finishers = VolcanoRun::drawFinishers(random);
        ASSERT_TRUE(5 <= finishers && finishers <= 12) << finishers;
        int crowd = VolcanoRun::players, rivals = VolcanoRun::rivalsAt(0, finishers);
        EXPECT_EQ(rivals, VolcanoRun::namedRivals);
        for (int passed = 0; passed < VolcanoRun::levels; ++passed) {
            const int left = VolcanoRun::crowdAfter(passed, crowd, finishers, random);
            const int seen = VolcanoRun::rivalsAt(passed + 1, finishers);
            EXPECT_TRUE(left < crowd && left >= finishers && seen <= rivals) << passed << ": " << left;
            crowd = left;
            rivals = seen;
        }
        EXPECT_EQ(crowd, finishers);
        EXPECT_EQ(rivals, finishers - 1);
    }
}

class VolcanoTrip : public StartedGame {
  protected:
    VolcanoTrip() {
        trip().clear();
        player().openedLevel = 60;
        platform::Clock::shared().useFixed(DateTime::of(2026, 3, 9, 12));  // Monday
    }
    ~VolcanoTrip() override {
        trip().clear();
        platform::Clock::shared().reset();
    }

    static VolcanoData& trip() { return VolcanoData::instance(); }
    static bool shows() { return Features::instance().hasButton(Feature::Volcano); }
    static void pass(double hours) { platform::Clock::shared().moveWallClock(hours * 3600); }
    static void win(int levels = 1) {
        for (; levels > 0; --levels) LevelEvent::tellWon({.number = 60, .highest = true, .firstPass = true});
    }
    static void lose() { LevelEvent::tellLost({.number = 60, .highest = true}); }
};

TEST_F(VolcanoTrip, PaysAShareOnceForTenLevelsInARow) {
    win();
    EXPECT_EQ(trip().levelsWon, 0) << "nobody has set out";
    trip().start();
    trip().finishers = 8;
    win(5);
    LevelEvent::tellWon({.number = 3});
    EXPECT_EQ(trip().levelsWon, 5) << "an old level";
    lose();
    win();
    EXPECT_EQ(trip().levelsWon, 5) << "in the water";
    trip().revive();
    win(4);
    EXPECT_EQ(player().coins(), 0);
    win(3);
    EXPECT_EQ(trip().levelsWon, 10);
    EXPECT_EQ(player().coins(), 1250);
    EXPECT_EQ(LiveEvent::coinsToShow(), 1250);
    EXPECT_TRUE(shows());
    pass(13);
    EXPECT_TRUE(trip().hasNews()) << "also when the map opens late";
    pass(-13);
    trip().levelsShown = 10;
    EXPECT_EQ(LiveEvent::coinsToShow(), 0);
    EXPECT_FALSE(shows()) << "until tomorrow";
    pass(12);
    EXPECT_TRUE(shows());
}

TEST_F(VolcanoTrip, GoesOnAfterAWrongClock) {
    trip().start();
    win(2);
    pass(-200);
    EXPECT_EQ(trip().secondsLeft(), 24 * 3600);
    win();
    pass(210);
    EXPECT_EQ(trip().secondsLeft(), 14 * 3600);
    EXPECT_EQ(trip().levelsWon, 3);
    pass(-200);
    EXPECT_TRUE(trip().takesPart());
    pass(24);
    EXPECT_EQ(trip().state(), VolcanoRun::timedOut) << "the clock had run ahead";
}

TEST_F(VolcanoTrip, GoesOnAfterTheEventsLastDay) {
    pass(24 + 11);  // Tuesday evening
    trip().start();
    win(2);
    pass(12);
    EXPECT_TRUE(shows());
    win();
    EXPECT_EQ(trip().levelsWon, 3);
    pass(12);
    LiveEvent::find(Feature::Volcano)->record.levels.begun();
    win();
    EXPECT_EQ(trip().levelsWon, 3) << "the map was open when the time was over";
    EXPECT_TRUE(trip().hasNews());
    EXPECT_TRUE(shows()) << "tells that the time is over";
    trip().seeTimeOut();
    EXPECT_FALSE(shows());
}
