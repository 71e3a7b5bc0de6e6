#include "engine/board/spawn.h"

#include <gtest/gtest.h>

#include "engine/pieces/item_statistics.h"
#include "tests/engine/built_level.h"
#include "tests/engine/item_table.h"

using namespace engine;
using GameEnum::LevelMode;

namespace {

// Plain pieces are red here, so that the letters tell where a piece comes from. From "|" on the spawner knows
// that nothing else will come.
class Spawners : public BuiltLevel {
  protected:
    Spawners() { pool().setFullColorPool({{PieceColor::red, true}}); }

    static std::string next(Spawn& spawn, int count, LevelMode mode = LevelMode::Play) {
        std::string text;
        bool wasPlain = false;
        for (int i = 0; i < count; ++i) {
            if (spawn.isPlain() != wasPlain) text += '|';
            wasPlain = spawn.isPlain();
            const SpawnResult result = spawn.nextItem({}, mode);
            const int id = result.itemConfig ? result.itemConfig->id : -1;
            ItemStatistics::changeCountInLevel(result.itemConfig->itemType, 1, result.itemConfig->level);
            ItemStatistics::changeCountOnBoard(result.itemConfig->itemType, 1, result.itemConfig->level);
            text += id == redJewel    ? '.'
                    : id == blueJewel ? 'b'
                    : id == blueBomb  ? 'B'
                    : id == tank      ? 't'
                                      : '?';
            if (result.iceShellLevel) text += char('0' + result.iceShellLevel);
        }
        return text;
    }
    static constexpr int redJewel = 10, blueJewel = 12, blueBomb = 42, tank = 170, randomJewel = 105,
                         unknown = 77;

    ItemTable items;
};

}  // namespace

TEST_F(Spawners, BringTheirListFirstThenPicks) {
    struct {
        const char* what;
        SpawnConfig config;
        const char* sequence;
    } cases[] = {
        {"nothing set", {}, "|......"},
        {"a list", {.itemIds = {blueJewel, tank}}, "bt|...."},
        {"for ever", {.itemIds = {blueJewel, tank}, .loop = true}, "btbtbt"},
        {"twice more", {.itemIds = {blueJewel, tank}, .loop = true, .loopTimes = 1}, "btbt|.."},
        {"an item that isn't known", {.itemIds = {blueJewel, unknown, tank}}, "b.t|..."},
        {"each third a pick", {.interval = 2, .picks = {{.chance = 100, .itemId = blueBomb}}}, "..B..B"},
        {"in ice",
         {.interval = 1, .picks = {{.chance = 100, .itemId = blueJewel, .iceShellLevel = 2}}},
         ".b2.b2.b2"},
        {"a random one in ice",
         {.interval = 1, .picks = {{.chance = 100, .itemId = randomJewel, .iceShellLevel = 1}}},
         "..1..1..1"},
        {"two in the whole level",
         {.picks = {{.chance = 100, .itemId = tank, .levelLimit = 2}, {.chance = 0, .itemId = blueJewel}}},
         "tt|...."},
        {"too much of everything", {.picks = {{.chance = 300, .itemId = tank}}}, "tttttt"},
        {"a pick that isn't known", {.picks = {{.chance = 100, .itemId = unknown}}}, "|......"},
    };
    for (const auto& c : cases) {
        begin();
        Spawn spawn;
        spawn.set(1, 2, c.config);
        EXPECT_EQ(next(spawn, 6), c.sequence) << c.what;
    }
}

// A sign that promised more than the next piece would lead astray.
TEST_F(Spawners, ShowOnlyWhatComesNextForSure) {
    const struct {
        const char* what;
        SpawnConfig config;
        const char* shown;  // before each piece
    } cases[] = {
        {"behind two others", {.itemIds = {randomJewel, randomJewel, tank}, .previewIds = {tank}}, "..t..."},
        {"each third",
         {.interval = 2, .picks = {{.chance = 100, .itemId = tank}}, .previewIds = {tank}},
         "..t..t"},
        {"by chance", {.picks = {{.chance = 50, .itemId = tank}}, .previewIds = {tank}}, "......"},
        {"one on the board",
         {.picks = {{.chance = 100, .itemId = tank, .boardLimit = 1}}, .previewIds = {tank}},
         "t....."},
        {"not named", {.itemIds = {tank, blueBomb}, .previewIds = {blueBomb}}, ".B...."},
    };
    for (const auto& c : cases) {
        begin();
        Spawn spawn;
        spawn.set(1, 2, c.config);
        std::string shown;
        for (int i = 0; i < 6; ++i) {
            const int id = spawn.nextShown();
            shown += id == tank ? 't' : id == blueBomb ? 'B' : '.';
            next(spawn, 1);
        }
        EXPECT_EQ(shown, c.shown) << c.what;
    }
}

TEST_F(Spawners, WeightsArePerCent) {
    Spawn spawn;
    spawn.set(0, 0, {.picks = {{.chance = 30, .itemId = blueJewel}, {.chance = 20, .itemId = tank}}});
    const std::string text = next(spawn, 10000);
    EXPECT_NEAR(double(std::ranges::count(text, 'b')), 3000, 200);
    EXPECT_NEAR(double(std::ranges::count(text, 't')), 2000, 200);
}

TEST_F(Spawners, GoOnAfterASaveAndRestAfterAWin) {
    const SpawnConfig config{.itemIds = {blueJewel, blueBomb, tank}, .loopTimes = 1};
    Spawn spawn;
    spawn.set(0, 0, config);
    EXPECT_EQ(next(spawn, 5), "bBtbB");
    Spawn again;
    again.set(0, 0, config);
    again.readState(spawn.stateData());
    EXPECT_EQ(next(again, 1, LevelMode::LevelCleared), ".");
    EXPECT_EQ(next(again, 3), "t|..");
    Spawn usedUp;
    usedUp.set(0, 0, config);
    usedUp.readState(again.stateData());
    EXPECT_EQ(next(usedUp, 2), "|..");
}
