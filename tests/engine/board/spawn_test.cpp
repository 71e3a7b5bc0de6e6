#include "engine/board/spawn.h"

#include <gtest/gtest.h>

#include "engine/pieces/item_statistics.h"
#include "tests/engine/built_level.h"
#include "tests/engine/item_table.h"

using namespace engine;
using GameEnum::GameModes;

namespace {

// Plain pieces are red here, so that the letters tell where a piece comes from.
class Spawners : public BuiltLevel {
  protected:
    Spawners() {
        pool.setFullColorPool({{PieceColor::red, true}});
        BoardHooks::instance().randomColorInConfigWithoutTriple =
            [](int, int, bool, std::span<const PieceColor>) { return PieceColor::blue; };
    }
    ~Spawners() override { BoardHooks::instance() = {}; }

    static std::string next(Spawn& spawn, int count, GameModes mode = GameModes::Play) {
        std::string text;
        for (int i = 0; i < count; ++i) {
            const SpawnResult result = spawn.nextItem({}, mode);
            const int id = result.itemConfig ? result.itemConfig->id : -1;
            ItemStatistics::changeCountInGame(result.itemConfig->itemType, 1, result.itemConfig->level);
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
        {"nothing set", {}, "......"},
        {"a list", {.itemIdList = {blueJewel, tank}}, "bt...."},
        {"for ever", {.itemIdList = {blueJewel, tank}, .loop = true}, "btbtbt"},
        {"twice more", {.itemIdList = {blueJewel, tank}, .loop = true, .loopTimes = 1}, "btbt.."},
        {"an item that isn't known", {.itemIdList = {blueJewel, unknown, tank}}, "b.t..."},
        {"each third a pick", {.interval = 2, .eleList = {{.prob = 100, .itemID = blueBomb}}}, "..B..B"},
        {"in ice",
         {.interval = 1, .eleList = {{.prob = 100, .itemID = blueJewel, .iceSellLevel = 2}}},
         ".b2.b2.b2"},
        {"a random one in ice",
         {.interval = 1, .eleList = {{.prob = 100, .itemID = randomJewel, .iceSellLevel = 1}}},
         ".b1.b1.b1"},
        {"two in the whole level",
         {.eleList = {{.prob = 100, .itemID = tank, .gameLimit = 2}, {.prob = 0, .itemID = blueJewel}}},
         "tt...."},
        {"too much of everything", {.eleList = {{.prob = 300, .itemID = tank}}}, "tttttt"},
        {"a pick that isn't known", {.eleList = {{.prob = 100, .itemID = unknown}}}, "......"},
    };
    for (const auto& c : cases) {
        ItemStatistics::clear();
        Spawn spawn;
        spawn.set(1, 2, c.config);
        EXPECT_EQ(next(spawn, 6), c.sequence) << c.what;
    }
}

TEST_F(Spawners, WeightsArePerCent) {
    Spawn spawn;
    spawn.set(0, 0, {.eleList = {{.prob = 30, .itemID = blueJewel}, {.prob = 20, .itemID = tank}}});
    const std::string text = next(spawn, 10000);
    EXPECT_NEAR(double(std::ranges::count(text, 'b')), 3000, 200);
    EXPECT_NEAR(double(std::ranges::count(text, 't')), 2000, 200);
}

TEST_F(Spawners, GoOnAfterASaveAndRestAfterAWin) {
    const SpawnConfig config{.itemIdList = {blueJewel, blueBomb, tank}, .loopTimes = 1};
    Spawn spawn;
    spawn.set(0, 0, config);
    EXPECT_EQ(next(spawn, 5), "bBtbB");
    Spawn again;
    again.set(0, 0, config);
    again.readState(spawn.stateData());
    EXPECT_EQ(next(again, 1, GameModes::LevelCleared), ".");
    EXPECT_EQ(next(again, 3), "t..");
}
