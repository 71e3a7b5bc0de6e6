#include <gmock/gmock.h>

#include <set>

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "game/events/level_rush/level_rush_data.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "game/live/live_event.h"
#include "tests/game/expected_errors.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using LevelRushRivals::Rivals;

class LevelRushFaces : public StartedGame {};

TEST(LevelRushRivals, GetPointsByThePlayersLevel) {
    const Rivals start = {{.number = 0, .score = 500}, {1, 0}, {2, 0}, {3, 0}};
    const auto gains = [&](const LevelRushRivals::Step& step) {
        Random random(7);
        std::array<int, 4> scored{}, most{};
        for (int run = 0; run < 1000; ++run) {
            Rivals rivals = start;
            LevelRushRivals::advance(rivals, step, random);
            for (size_t i = 0; i < 4; ++i) {
                scored[i] += rivals[i] != start[i];
                most[i] = std::max(most[i], rivals[i].score - start[i].score);
            }
        }
        return std::pair(scored, most);
    };
    using testing::ElementsAre;
    using testing::Le;
    const auto near = [](int value, int off) {
        return testing::AllOf(testing::Ge(value - off), Le(value + off));
    };
    const auto [often, most] = gains({.score = 10'000, .playerScore = 10'000});
    EXPECT_THAT(often, ElementsAre(near(950, 30), near(850, 40), 1000, near(700, 50)));
    EXPECT_THAT(most, ElementsAre(near(10'500, 50), near(9'000, 50), near(11'500, 50), near(7'500, 50)));
    EXPECT_THAT(gains({.score = 10'000, .hindrance = 0.5f, .playerScore = 10'000, .levelsWon = 10}).first,
                ElementsAre(near(450, 50), near(350, 50), near(250, 50), near(200, 50)));
    EXPECT_THAT(gains({}).second[0], near(LevelRushRivals::usualLevel / 2, 150)) << "the player is away";
    EXPECT_LT(gains({.score = 60'000}).second[2], 35'000) << "nobody runs away";
}

TEST_F(LevelRushFaces, AreOfTheirOwn) {
    constexpr int players = int(engine::GameEnum::GoodsType::headIcon1);
    Random random(3);
    for (int race = 0; race < 100; ++race) {
        std::set<int> heads{players};
        for (const LevelRushScore& rival : LevelRushRivals::draw(players, random))
            heads.insert(rival.headIconID);
        ASSERT_EQ(heads.size(), 5u);
    }
}

TEST(LevelRushRivals, AreReadFromSettingsThatWereEdited) {
    const ExpectedErrors refusals("ROBOT_LEVEL_RUSH_DATA");
    const Rivals rivals = {{2, 1200, "Zoé", 56, 48, 300}};
    EXPECT_EQ(LevelRushRivals::fromText(LevelRushRivals::textOf(rivals)), rivals);
    EXPECT_EQ(LevelRushRivals::fromText("[7,{\"score\":\"x\",\"name\":5}]"), Rivals(1));
    EXPECT_TRUE(LevelRushRivals::fromText("{").empty());
}

class LevelRush : public StartedGame {
  protected:
    LevelRush() {
        Clock::shared().useFixed(DateTime::of(2024, 1, 3, 12));  // a Wednesday
        player().openedLevel = 60;
        race().levelStartTime = {};
    }
    static LevelRushData& race() { return LevelRushData::instance(); }
    static bool shows() { return Features::instance().hasButton(Feature::LevelRush); }
    static void pass(double minutes) { Clock::shared().moveWallClock(minutes * 60); }
    static int rivalsPoints() {
        int all = 0;
        for (const LevelRushScore& rival : race().standings()) all += rival.score;
        return all;
    }
};

TEST_F(LevelRush, IsHeldOnceADayAndPaysItsWinnerOnce) {
    const LevelResult level{
        .number = 59, .score = 900'000, .highest = true, .firstPass = true, .opensNext = true};
    LevelEvent::tellWon(level);
    EXPECT_EQ(race().playerScore, 0) << "there is no race yet";
    EXPECT_TRUE(shows());
    race().join();
    ASSERT_EQ(race().standings().size(), 4u);
    for (int i = 0; i < 3; ++i) LevelEvent::tellWon(level);
    EXPECT_EQ(race().playerScore, 2'700'000);
    LevelEvent::tellWon({.number = 5, .score = 900'000});
    EXPECT_EQ(race().playerScore, 2'700'000) << "an old level";
    race().playerScore = 900'000'000;
    pass(30);
    LevelEvent::tellWon(level);
    EXPECT_EQ(race().playerScore, 900'000'000) << "too late";
    EXPECT_TRUE(race().isDecided());
    EXPECT_TRUE(shows());
    for (int i = 0; i < 2; ++i) race().settle();
    EXPECT_EQ(player().coins(), LevelRushTable::firstPrize()->awards[0].count);
    EXPECT_FALSE(shows());
    pass(12 * 60);
    EXPECT_TRUE(shows());
}

TEST_F(LevelRush, GoesOnWithoutThePlayerUntilItIsOver) {
    race().join();
    pass(9);
    race().catchUp();
    race().catchUp();
    EXPECT_EQ(race().stepsWithoutPlayer, 3);
    pass(25);
    race().catchUp();
    EXPECT_EQ(race().stepsWithoutPlayer, 4);
    EXPECT_GT(race().playerRank(), 1);

    race().reset();
    EXPECT_EQ(player().coins(), 0) << "somebody else has won";
    race().join();
    pass(28);
    race().noteLevel(1000, true);
    const int points = rivalsPoints();
    pass(24 * 60);
    race().catchUp();
    EXPECT_EQ(rivalsPoints(), points) << "nobody races after the end";

    race().reset();
    race().join();
    race().playerScore = 1;
    pass(24 * 60);
    race().reset();
    EXPECT_EQ(player().coins(), 0) << "the others went on while nobody looked";
}

TEST_F(LevelRush, IsntWonByStayingAwayUntilTheNextOne) {
    race().join();
    pass(3 * 24 * 60);
    race().reset();
    EXPECT_EQ(player().coins(), 0);
}

TEST_F(LevelRush, GoesOnAfterTheEventsLastMidnight) {
    LiveEvent::beginPeriods();
    pass((24 + 11.75) * 60);  // Thursday
    race().join();
    pass(20);
    LiveEvent::beginPeriods();
    EXPECT_TRUE(shows());
    LevelEvent::tellWon({.number = 60, .score = 9000, .highest = true, .firstPass = true});
    EXPECT_EQ(race().playerScore, 9000);
    pass(10);
    EXPECT_TRUE(shows()) << "its result waits";
    race().settle();
    EXPECT_FALSE(shows());
}

TEST_F(LevelRush, LetsRivalsCatchUpWithLongLevelsOnly) {
    race().join();
    for (const auto& [minutes, counts] : {std::pair(2.9, 0), std::pair(3.0, 1), std::pair(8.0, 2)}) {
        race().levelStartTime = Clock::shared().local().addSeconds(-60 * minutes);
        LevelEvent::tellLost({.number = 60, .score = 5000});
        EXPECT_EQ(race().losses, counts) << minutes;
    }
    EXPECT_EQ(race().playerScore, 0);
    LevelEvent::tellWon({.number = 60, .score = 5000, .highest = true, .firstPass = true});
    EXPECT_EQ(race().losses, 2) << "one chance for them, however long it took";
}

TEST_F(LevelRush, PaysOnceWhenTheClockIsSetBack) {
    race().join();
    race().playerScore = 900'000'000;
    for (int week = 0; week < 3; ++week) {
        pass(-7 * 24 * 60);
        EXPECT_EQ(race().isInRaceTime(), week == 0);
        pass(30);
        race().settle();
        EXPECT_FALSE(shows());
    }
    EXPECT_EQ(player().coins(), LevelRushTable::firstPrize()->awards[0].count);
    pass(24 * 60);
    EXPECT_TRUE(shows());
}
