// The gem vault: the rules of its wall on small ones, and the event with the game's own table.
#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "game/config/feature_table.h"
#include "game/config/tables.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "game/events/gem_vault/gem_vault_table.h"
#include "game/live/live_event.h"
#include "tables/Switch_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;
using testing::ElementsAre;

namespace {

std::vector<int> idsOf(const std::vector<GemVaultRectangle>& gems) {
    std::vector<int> ids;
    for (const GemVaultRectangle& gem : gems) ids.push_back(gem.id);
    return ids;
}

}  // namespace

TEST(GemVaultWall, FreesAGemWithTheLastBrickOverIt) {
    GemVaultWall wall{.side = 4,
                      .broken = {},
                      .gems = {{.id = 0, .columns = 2, .rows = 1, .column = 1, .row = 0},
                               {.id = 1, .columns = 1, .rows = 1, .column = 3, .row = 3}}};
    EXPECT_THAT(idsOf(wall.breakBrick(1)), ElementsAre());
    EXPECT_THAT(idsOf(wall.breakBrick(1)), ElementsAre());
    EXPECT_THAT(idsOf(wall.breakBrick(2)), ElementsAre(0));
    EXPECT_THAT(idsOf(wall.gems), ElementsAre(1));
    EXPECT_THAT(idsOf(wall.breakBrick(15)), ElementsAre(1));
    EXPECT_THAT(wall.broken, ElementsAre(1, 2, 15));
    EXPECT_EQ(GemVaultRectangle::fromCode(1231), (GemVaultRectangle{.id = 2, .column = 3, .row = 1}));
}

TEST(GemVaultWall, IsOnlySoundWhenAPlayerCanClearIt) {
    const GemVaultRectangle pair{.id = 0, .columns = 2, .rows = 1, .column = 1, .row = 1};
    const auto at = [](int column, int row) {
        return GemVaultRectangle{.id = 1, .columns = 2, .rows = 2, .column = column, .row = row};
    };
    const struct {
        const char* what;
        GemVaultWall wall;
        bool sound;
    } rows[] = {
        {"both have their places", {4, {0, 5}, {pair, at(2, 2)}}, true},
        {"no gem is left", {4, {}, {}}, false},
        {"one lies over the other", {4, {}, {pair, at(2, 0)}}, false},
        {"one reaches over the edge", {4, {}, {at(3, 0)}}, false},
        {"one is free already", {4, {5, 6}, {pair}}, false},
    };
    for (const auto& row : rows) EXPECT_EQ(row.wall.isSound(), row.sound) << row.what;
}

class GemVault : public StartedGame {
  protected:
    GemVault() {
        MadeTable<SwitchListFlatBuf> table;
        const auto days = table.text("5,6,7");
        table.row([&](auto& row) {
            row.add_ActivityID(int(Feature::GemVault));
            row.add_Switch(1);
            row.add_TimeType(13);  // in even weeks
            row.add_StartTime(days);
        });
        Tables::instance().featureTable.load(table.file());
        Clock::shared().useFixed(DateTime::of(2024, 1, 12, 12));  // a Friday: it has just opened
        openMap();
    }
    ~GemVault() override {
        Tables::instance().featureTable.load(engine::TableFile::read("GameData/Switch.data"));
    }

    static GemVaultData& vault() { return GemVaultData::instance(); }
    static bool shows() { return Features::instance().hasButton(Feature::GemVault); }
    static void openMap() {
        player().openedLevel = 45;
        LiveEvent::beginPeriods();
    }
    static void winLevel(bool hard = false) {
        LevelEvent::tellWon({.number = 44, .hard = hard, .firstPass = true});
    }
    void playAgainAfter(int days) {
        Settings::shared().writeIfChanged();
        Clock::shared().moveWallClock(days * 86400.0);
        startFromFiles();
        openMap();
    }
    static void openGate() {
        const int stage = vault().stage;
        vault().pickaxeCount = 64;
        for (int brick = 0; vault().stage == stage; ++brick) vault().breakBrick(brick);
        vault().pickaxeCount = 0;
    }
    static int coinsBehind(int gates) {
        int coins = 0;
        for (int gate = 1; gate <= gates; ++gate) coins += GemVaultTable::find(gate)->awards[0].count;
        return coins;
    }
};

TEST_F(GemVault, IsEmptiedBrickByBrickAcrossRestarts) {
    winLevel();
    winLevel(true);
    EXPECT_EQ(vault().pickaxeCount, GemVaultData::firstPickaxes + 6);
    vault().pickaxeCount = 190;
    int bricks = 0, gems = 0;
    for (int stage = 0; stage < GemVaultData::stages; ++stage)
        for (int brick = 0; vault().stage == stage; ++brick) {
            const GemVaultData::Dug dug = vault().breakBrick(brick);
            ASSERT_EQ(dug.bricks.size(), 1u);
            ++bricks, gems += int(dug.gems.size());
            if (!dug.opensGate) EXPECT_TRUE(vault().breakBrick(brick).bricks.empty()) << "it is broken";
            if (brick % 16 == 7) playAgainAfter(0);
        }
    EXPECT_EQ(gems, 3 + 4 + 5 + 7 + 9);
    EXPECT_GE(190 - bricks, vault().pickaxeCount);
    EXPECT_EQ(vault().unclaimedAwardCount(), GemVaultData::stages);
    for (int chest = 0; chest < GemVaultData::stages; ++chest)
        for (int tap = 0; tap < 2; ++tap) vault().claimAward(chest);
    EXPECT_EQ(player().coins(), coinsBehind(GemVaultData::stages));
    EXPECT_FALSE(shows()) << "nothing is left to do";
}

TEST_F(GemVault, IsBrokenAtOnceWithPickaxesForAllOfIt) {
    vault().pickaxeCount = 189;
    EXPECT_TRUE(vault().revealAll().bricks.empty());
    vault().pickaxeCount = 190;
    vault().breakBrick(3);
    for (const size_t bricks : {15, 25, 36, 49, 64}) EXPECT_EQ(vault().revealAll().bricks.size(), bricks);
    EXPECT_TRUE(vault().revealAll().bricks.empty());
    EXPECT_EQ(vault().stage, GemVaultData::stages);
    EXPECT_EQ(vault().pickaxeCount, 189) << "it costs nothing";
}

TEST_F(GemVault, DealsAWallAnewThatWasDamaged) {
    vault().wall();
    for (const char* gems : {"", "x", "1000|1000", "1099", "-5", "1900|99999999999"}) {
        Settings::shared().setText("GemVault_AliveGem", gems);
        Settings::shared().setText("GemVault_NotAliveBricks", "99|-3|0");
        EXPECT_TRUE(vault().wall().isSound()) << gems;
        EXPECT_TRUE(vault().wall().isIntact(0)) << gems;
    }
}

TEST_F(GemVault, KeepsWhatWasWonWhenItsTimeIsOver) {
    const auto state = [] {
        return concat("stage ", vault().stage.get(), ", ", vault().pickaxeCount.get(), " pickaxes",
                      vault().isOver() ? ", over" : "", shows() ? "" : ", gone");
    };
    const auto close = [] {
        if (vault().isOver()) vault().endPeriod();
    };
    constexpr int period = 14;
    winLevel();
    playAgainAfter(period);
    EXPECT_EQ(state(), "stage 0, 3 pickaxes") << "nobody has looked into it";

    vault().guideWasShown = 1;
    openGate();
    playAgainAfter(period);
    EXPECT_EQ(state(), "stage 1, 0 pickaxes, over") << "its chest waits";
    winLevel(true);
    playAgainAfter(1);
    EXPECT_EQ(player().coins(), 0);
    close();
    EXPECT_EQ(player().coins(), coinsBehind(1));
    EXPECT_EQ(state(), "stage 0, 7 pickaxes") << "those of the new period are for the new vault";

    for (const int days : {3, 3}) {  // to a Tuesday, and to the Friday of an odd week
        playAgainAfter(days);
        winLevel();
        EXPECT_EQ(state(), "stage 0, 7 pickaxes, over");
    }
    vault().breakBrick(0);
    close();
    EXPECT_EQ(state(), "stage 0, 0 pickaxes, over, gone");
    playAgainAfter(period / 2);
    EXPECT_EQ(state(), "stage 0, 2 pickaxes");
}

TEST_F(GemVault, KeepsItsPickaxesWhileTheClockIsBehind) {
    vault().guideWasShown = 1;
    winLevel();
    playAgainAfter(-1);
    ASSERT_TRUE(vault().isOver());
    vault().endPeriod();
    playAgainAfter(1);
    EXPECT_EQ(vault().pickaxeCount, 3);
}
