#include <gmock/gmock.h>

#include <set>

#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/events/level_rush/level_rush_data.h"
#include "game/live/event_trials.h"
#include "game/live/level_event.h"
#include "game/live/live_event.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::switchType;
using LevelRushRivals::Rivals;

class LevelRushFaces : public StartedGame {};

TEST(LevelRushRivals, GetPointsByThePlayersLevel) {
    const Rivals start = {{.robotIndex = 0, .score = 500}, {1, 0}, {2, 0}, {3, 0}};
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
    const auto [often, most] = gains({.score = 10'000});
    EXPECT_THAT(often, ElementsAre(near(950, 30), near(850, 40), 1000, near(700, 50)));
    EXPECT_THAT(most, ElementsAre(near(10'500, 50), near(9'000, 50), near(11'500, 50), near(7'500, 50)));
    EXPECT_THAT(gains({.score = 10'000, .hindrance = 0.5f, .levelsWon = 10}).first,
                ElementsAre(near(450, 50), near(350, 50), near(250, 50), near(200, 50)));
    EXPECT_THAT(gains({}).second[0], near(15'750, 50)) << "the player is away";
    EXPECT_LT(gains({.score = 60'000}).second[2], 35'000) << "nobody runs away";
}

TEST_F(LevelRushFaces, AreOfTheirOwn) {
    constexpr int players = int(engine::GameEnum::propsType::headIcon1);
    Random random(3);
    for (int race = 0; race < 100; ++race) {
        std::set<int> heads{players};
        for (const LevelRushRobotData& rival : LevelRushRivals::draw(players, random))
            heads.insert(rival.headIconID);
        ASSERT_EQ(heads.size(), 5u);
    }
}

TEST(LevelRushRivals, AreReadFromSettingsThatWereEdited) {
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
    static LevelRushData& race() { return LevelRushData::Instance(); }
    static bool shows() { return SwitchRuntimeMan::Instance().NeedShow(switchType::LevelRush); }
    static void pass(double minutes) { Clock::shared().moveWallClock(minutes * 60); }
    static int rivalsPoints() {
        int all = 0;
        for (const LevelRushRobotData& rival : race().robotData()) all += rival.score;
        return all;
    }
};

TEST_F(LevelRush, IsHeldOnceADayAndPaysItsWinnerOnce) {
    const LevelResult level{
        .number = 59, .score = 900'000, .highest = true, .firstPass = true, .opensNext = true};
    LevelEvent::tellWon(level);
    EXPECT_EQ(race().playerScore, 0) << "there is no race yet";
    EXPECT_TRUE(shows());
    race().JoinLevelRush();
    ASSERT_EQ(race().robotData().size(), 4u);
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
    for (int i = 0; i < 2; ++i) race().OnSettlement();
    EXPECT_EQ(player().playerCoin(), LevelRushConfMan::GetInfo()->awardItemList[0].num);
    EXPECT_FALSE(shows());
    pass(12 * 60);
    EXPECT_TRUE(shows());
}

TEST_F(LevelRush, GoesOnWithoutThePlayerUntilItIsOver) {
    race().JoinLevelRush();
    pass(9);
    race().CheckNeedUpdateScore();
    race().CheckNeedUpdateScore();
    EXPECT_EQ(race().autoAddScoreTimes, 3);
    pass(25);
    race().CheckNeedUpdateScore();
    EXPECT_EQ(race().autoAddScoreTimes, 4);
    EXPECT_GT(race().GetPlayerRank(), 1);

    race().Reset();
    EXPECT_EQ(player().playerCoin(), 0) << "somebody else has won";
    race().JoinLevelRush();
    pass(28);
    race().OnPassOneLevel(1000, true);
    const int points = rivalsPoints();
    pass(24 * 60);
    race().CheckNeedUpdateScore();
    EXPECT_EQ(rivalsPoints(), points) << "nobody races after the end";

    race().Reset();
    race().JoinLevelRush();
    race().playerScore = 1;
    pass(24 * 60);
    race().Reset();
    EXPECT_EQ(player().playerCoin(), 0) << "the others went on while nobody looked";
}

TEST_F(LevelRush, IsntWonByStayingAwayUntilTheNextOne) {
    race().JoinLevelRush();
    pass(3 * 24 * 60);
    race().Reset();
    EXPECT_EQ(player().playerCoin(), 0);
}

TEST_F(LevelRush, GoesOnAfterTheEventsLastMidnight) {
    LiveEvent::beginPeriods();
    pass((24 + 11.75) * 60);  // Thursday
    race().JoinLevelRush();
    pass(20);
    LiveEvent::beginPeriods();
    EXPECT_TRUE(shows());
    LevelEvent::tellWon({.number = 60, .score = 9000, .highest = true, .firstPass = true});
    EXPECT_EQ(race().playerScore, 9000);
    pass(10);
    EXPECT_TRUE(shows()) << "its result waits";
    race().OnSettlement();
    EXPECT_FALSE(shows());
}

TEST_F(LevelRush, LetsRivalsCatchUpWithLongLevelsOnly) {
    race().JoinLevelRush();
    for (const auto& [minutes, counts] : {std::pair(2.9, 0), std::pair(3.0, 1), std::pair(8.0, 2)}) {
        race().levelStartTime = Clock::shared().local().addSeconds(-60 * minutes);
        LevelEvent::tellLost({.number = 60, .score = 5000});
        EXPECT_EQ(race().passLevelFailCount, counts) << minutes;
    }
    EXPECT_EQ(race().playerScore, 0);
}

TEST_F(LevelRush, EndsWhenTheClockIsSetBack) {
    race().JoinLevelRush();
    pass(-7 * 24 * 60);
    EXPECT_TRUE(race().isDecided());
    race().OnSettlement();
    EXPECT_TRUE(shows());
}
