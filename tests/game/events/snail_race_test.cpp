// The snail race: its rules on a small race, and the event with the game's own table.
#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "game/events/snail_race/snail_climb.h"
#include "game/events/snail_race/snail_race_data.h"
#include "game/events/snail_race/snail_race_table.h"
#include "game/events/snail_race/snail_tower.h"
#include "game/live/event_trials.h"
#include "game/live/live_event.h"
#include "tables/SnailRacing_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using SnailClimb::Act;

namespace {

SnailRaceTable races() {
    MadeTable<SnailRacingListFlatBuf> table;
    for (const auto& [level, floor] : {std::pair(1, 3), {1, 7}, {1, 8}, {300, 2}})
        table.row([&](auto& row) { row.add_Level(level), row.add_Floor(floor); });
    SnailRaceTable races;
    races.load(table.file());
    return races;
}

}  // namespace

TEST(SnailClimb, GoesUpWithWonLevelsAndBackToItsPlatformWithTheLastBalloon) {
    const SnailRaceTable table = races();
    const SnailRaceInfo& race = *table.raceFor(299);
    const struct {
        const char* levels;  // won and lost
        SnailState then;
    } rows[] = {
        {"L", {3, 0}},     {"WWWL", {3, 3}},   {"WWWWWLL", {1, 5}},    {"WWWWWLLL", {3, 3}},
        {"WWLWL", {2, 3}}, {"WWLWWL", {1, 4}}, {"WWWWWWWWWW", {3, 8}}, {"WWWWWWWWLLL", {3, 8}},
    };
    for (const auto& row : rows) {
        SnailState snail;
        for (const char* level = row.levels; *level; ++level)
            snail = *level == 'W' ? SnailClimb::won(race, snail) : SnailClimb::lost(race, snail);
        EXPECT_EQ(snail, row.then) << row.levels << ": " << snail.balloonCount << ", " << snail.floorIndex;
    }
    EXPECT_EQ(table.raceFor(300)->maxCount, 2);
    EXPECT_EQ(table.find(5), table.raceFor(300));
}

TEST(SnailClimb, IsPlayedFromWhatWasShownLast) {
    const SnailRaceTable table = races();
    const struct {
        SnailState before, now;
        std::vector<Act> acts;
    } rows[] = {
        {{3, 1}, {3, 1}, {}},
        {{3, 2}, {3, 3}, {{Act::move, 3}, {Act::openChest, 0}}},
        {{3, 5}, {2, 5}, {{Act::balloons, 2}}},
        {{1, 5}, {3, 3}, {{Act::balloons, 0}, {Act::move, 3}, {Act::balloons, 3}}},
        {{2, 2},
         {1, 8},
         {{Act::balloons, 1}, {Act::move, 8}, {Act::openChest, 0}, {Act::openChest, 1}, {Act::openChest, 2}}},
    };
    for (const auto& row : rows) EXPECT_EQ(SnailClimb::replay(*table.find(0), row.before, row.now), row.acts);
}

class SnailRace : public StartedGame {
  protected:
    SnailRace() {
        snail().reset();
        player().openedLevel = 60;
        player().completedLevel = 59;
        act("on");
        act("next");
    }
    ~SnailRace() override { snail().reset(); }

    static SnailRaceData& snail() { return SnailRaceData::instance(); }
    static void act(const char* word, int count = 1) {
        ASSERT_TRUE(EventTrials::act(Feature::snailRacing, word, count)) << word;
    }
};

TEST_F(SnailRace, GivesEachChestOnceAndWhatIsLeftAtItsEnd) {
    const auto& floors = snail().currentRace()->floors;
    act("give", floors[2].maxCount);
    EXPECT_EQ(snail().unclaimedAwardCount(), 3);
    const auto coinsIn = [&](int platform) {
        int coins = 0;
        for (const auto& good : floors[size_t(platform)].awards)
            coins += good.type() == engine::GameEnum::GoodsType::gold ? good.count : 0;
        return coins;
    };
    for (int i = 0; i < 2; ++i) snail().claimAward(0);
    snail().claimAward(3);  // not reached
    EXPECT_EQ(player().coins(), coinsIn(0));
    for (int i = 0; i < 2; ++i) act("next");
    EXPECT_EQ(player().coins(), coinsIn(0) + coinsIn(1) + coinsIn(2));
    EXPECT_EQ(snail().state(), SnailState());
    act("give", 1000);
    act("reset");
    EXPECT_EQ(snail().unclaimedAwardCount(), 0);
    EXPECT_EQ(player().coins(), coinsIn(0) + coinsIn(1) + coinsIn(2)) << "a wipe leaves nothing";
}

TEST_F(SnailRace, CountsNewLevelsOnly) {
    LevelResult level{.number = 60, .highest = true, .firstPass = true, .opensNext = true};
    for (int i = 0; i < 3; ++i) LevelEvent::tellWon(level);
    EXPECT_EQ(snail().state(), (SnailState{3, 3}));
    LevelEvent::tellLost(level);
    EXPECT_EQ(snail().state(), (SnailState{2, 3}));
    level.highest = level.firstPass = level.opensNext = false;
    LevelEvent::tellWon(level);
    LevelEvent::tellLost(level);
    EXPECT_EQ(snail().state(), (SnailState{2, 3}));
    engine::LevelStart::chosen.number = 60;
    EXPECT_TRUE(LevelEvent::atStake(Feature::snailRacing));
    engine::LevelStart::chosen.number = 12;
    EXPECT_FALSE(LevelEvent::atStake(Feature::snailRacing));
}

TEST_F(SnailRace, KeepsTheSnailInView) {
    const SnailRaceInfo& race = *SnailRaceTable::instance().find(0);
    EXPECT_FLOAT_EQ(SnailTower::snailY(race, 0), -12910);
    EXPECT_FLOAT_EQ(SnailTower::snailY(race, float(race.maxCount)), 12630);
    EXPECT_FLOAT_EQ(SnailTower::contentY(race, float(race.floors[0].maxCount)), 12226);
    for (float step = 0; step <= float(race.maxCount); step += 0.25f) {
        const float inView = SnailTower::snailY(race, step) + SnailTower::contentY(race, step);
        EXPECT_GT(inView, 300) << step;
        EXPECT_LT(inView, 1700) << step;
    }
}
