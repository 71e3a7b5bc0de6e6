#include "game/merge/merge_board.h"

#include <gtest/gtest.h>

#include <iostream>

#include "game/live/level_event.h"
#include "game/merge/merge_game.h"
#include "game/player/player.h"
#include "tests/game/expected_errors.h"
#include "tests/game/started_game.h"

namespace game {
namespace {

using enum MergeDragItemType;
using What = MergeStep::What;
using platform::Random;

constexpr int edge = 0, beside = 1, far = 20;  // cells

class MergeRules : public StartedGame {
  protected:
    MergeTable table = MergeTable::shared();
    Random random{7};
    MergeBoard board;

    int things() const {
        return int(std::ranges::count_if(board.cells, [](const MergeCell& c) { return c.kind != none; }));
    }
};

TEST_F(MergeRules, SayWhereADraggedThingGoes) {
    struct Case {
        MergeCell dragged, target;
        What result;
    };
    const Case cases[] = {
        {{Drag3}, {Drag3}, What::merged},
        {{Drag3}, {Drag3, true}, What::merged},
        {{Drag3}, {Drag3, true, true}, What::home},
        {{Drag3, true}, {Drag3}, What::home},
        {{Drag3}, {Drag4}, What::swapped},
        {{Drag3}, {Drag4, true}, What::home},
        {{Drag3}, {}, What::moved},
        {{Drag12}, {Drag12}, What::home},
        {{Gold5}, {Gold5}, What::home},
        {{Star4}, {Star4}, What::home},
        {{PropBox4}, {PropBox4}, What::home},
        {{PropBox5}, {PropBox5}, What::home},
        {{PropBox3}, {PropBox3}, What::merged},
        {{Drag3, false, false, true}, {Drag3}, What::swapped},
        {{Drag3}, {Drag3, false, false, true}, What::swapped},
        {{Drag3, false, false, true}, {}, What::moved},
    };
    for (const Case& c : cases) {
        board = {};
        board.cells[far] = c.dragged;
        board.cells[edge] = c.target;
        const MergeSteps steps = board.drop(far, edge, table, random);
        ASSERT_FALSE(steps.empty());
        EXPECT_EQ(steps[0].what, c.result) << &c - cases;
        if (c.result == What::merged) EXPECT_TRUE(board.cells[edge].free());
        if (c.result == What::home) EXPECT_EQ(board.cells[edge], c.target);
    }
}

TEST_F(MergeRules, BringGoodsThingsAndWhatLiesAround) {
    board.cells[edge] = board.cells[far] = {Drag7};
    board.cells[beside] = {Drag2, true, true};
    board.grade = 7;
    table.rows[size_t(Drag8)].extraChance = 0;
    const MergeSteps expected = {{What::merged, far, edge, Drag8},
                                 {What::newGrade, far, edge, Drag8},
                                 {What::paid, far, edge, Drag8},
                                 {What::placed, edge, 42, Gold2},
                                 {What::uncovered, edge, beside, Drag2}};
    EXPECT_EQ(board.drop(far, edge, table, random), expected);
    EXPECT_EQ(board.cells[beside], (MergeCell{Drag2, true}));
}

TEST_F(MergeRules, KeepInTheBagWhatFindsNoRoom) {
    for (MergeCell& cell : board.cells) cell = {Drag5};
    EXPECT_EQ(board.openBox(false, table, random)[0].what, What::noRoom);
    EXPECT_EQ(board.boxes, 1);
    board.cells[3] = board.cells[9] = {};
    EXPECT_EQ(board.openBox(false, table, random).size(), 4u);
    EXPECT_EQ(board.boxes, 0);
    EXPECT_EQ(board.bag, (std::vector<MergeCell>{{Drag1}, {Drag1}}));
    board.bag[0].kind = Gold2;
    board.cells[40] = {};
    EXPECT_EQ(board.emptyBag()[0], (MergeStep{What::placed, MergeStep::bag, 40, Gold2}));
    EXPECT_EQ(board.bag, std::vector<MergeCell>{{Drag1}});
}

TEST_F(MergeRules, BringASecondExtraInABubble) {
    const MergeCell bubble{Drag6, false, false, true};
    table.rows[size_t(Drag8)].extraChanceHigh = 2;  // always, and the second one as well
    board.cells[edge] = board.cells[far] = {Drag7};
    board.grade = 12;
    board.drop(far, edge, table, random);
    EXPECT_EQ(std::ranges::count(board.cells, MergeCell{Drag6}), 1);
    ASSERT_EQ(std::ranges::count(board.cells, bubble), 1);
    const int cell = int(std::ranges::find(board.cells, bubble) - board.cells.begin());
    EXPECT_TRUE(board.use(cell, table, random).empty());
    EXPECT_EQ(board.burstBubble(cell)[0], (MergeStep{What::burst, cell, cell, Drag6}));
    EXPECT_TRUE(board.burstBubble(cell).empty());
}

TEST_F(MergeRules, EndWhenNothingIsLeftThatPays) {
    board.grade = 12;
    board.taps = 2;
    board.cells[edge] = {Drag12};
    board.cells[far] = {Gold1, true};
    board.boxes = 1;
    EXPECT_EQ(board.openBox(false, table, random).size(), 4u) << "also beside the last thing";
    EXPECT_EQ(board.use(edge, table, random).size(), 1u) << "a gift";
    board.use(edge, table, random);
    EXPECT_EQ(board.cells[edge].kind, none);
    board.bag = {{Gold3}, {Drag12}};
    for (int cell = 0; cell < MergeBoard::cellCount; ++cell) board.use(cell, table, random);
    EXPECT_FALSE(board.finished) << "coins are in the bag";
    board.emptyBag();
    while (!board.finished) {
        const int before = things();
        for (int cell = 0; cell < MergeBoard::cellCount; ++cell) board.use(cell, table, random);
        ASSERT_TRUE(board.finished || things() != before);
    }
    EXPECT_EQ(things(), 0) << "the golden tree has the rest";
}

// Merges what can be merged, else collects, else empties the bag, else opens a box. Answers how many boxes it
// took to come to each grade.
class SimplePlayer {
  public:
    SimplePlayer(const MergeTable& table, uint64_t seed) : table_(table), random_(seed) {}
    bool finishes() {
        for (int move = 0; move < 20'000 && !board_.finished; ++move)
            if (!merge() && !collect() && !unpack() && !open() && !burst()) return false;
        return board_.finished;
    }
    std::array<int, 13> boxesAt{};

  private:
    bool merge() {
        for (int from = MergeBoard::cellCount - 1; from >= 0; --from)
            for (int to = 0; to < MergeBoard::cellCount; ++to)
                if (board_.merges(from, to)) {
                    board_.drop(from, to, table_, random_);
                    boxesAt[size_t(board_.grade)] =
                        boxesAt[size_t(board_.grade)] ? boxesAt[size_t(board_.grade)] : opened_;
                    return true;
                }
        return false;
    }
    bool collect() {
        for (int cell = 0; cell < MergeBoard::cellCount; ++cell)
            if (!board_.use(cell, table_, random_).empty()) return true;
        return false;
    }
    bool unpack() { return !board_.bag.empty() && board_.hasRoom() && !board_.emptyBag().empty(); }
    bool open() {
        const bool better = ++opened_ % 5 == 0;
        board_.boxes = !better, board_.betterBoxes = better;
        const MergeSteps steps = board_.openBox(better, table_, random_);
        return !steps.empty() && steps[0].what != What::noRoom;
    }

    bool burst() {
        for (int cell = 0; cell < MergeBoard::cellCount; ++cell)
            if (!board_.burstBubble(cell).empty()) return true;
        return false;
    }

    MergeBoard board_ = MergeBoard::fresh();
    const MergeTable& table_;
    Random random_;
    int opened_ = 0;
};

TEST_F(MergeRules, LetASimplePlayerFinishEveryGame) {
    constexpr int games = 1000;
    std::array<int, 13> boxes{};
    for (int game = 0; game < games; ++game) {
        SimplePlayer player(table, uint64_t(game) + 1);
        ASSERT_TRUE(player.finishes()) << "game " << game;
        for (size_t grade = 0; grade < boxes.size(); ++grade) boxes[grade] += player.boxesAt[grade];
    }
    std::cout << "boxes to each grade:";
    for (size_t grade = 2; grade < boxes.size(); ++grade) std::cout << ' ' << boxes[grade] / games;
    std::cout << '\n';
    EXPECT_GT(boxes[12] / games, 100);
    EXPECT_LT(boxes[12] / games, 150);
}

class StoredMerge : public StartedGame {
  protected:
    // With this in place of one of the two things that a new board has in its lowest row.
    static void begin(std::string_view thing) {
        merge().load();
        std::string cells = settings().getText("MergeData");
        const size_t last = cells.rfind(R"("DragItemType":1,)");
        cells.replace(last, cells.find('}', last) - last, thing);
        settings().setText("MergeData", cells);
        merge().load();
    }
    static MergeGame& merge() { return MergeGame::instance(); }
    static platform::Settings& settings() { return platform::Settings::shared(); }
};

TEST_F(StoredMerge, ComesBackAsItWas) {
    for (const bool better : {false, false, true}) merge().addBox(better);
    merge().load();
    EXPECT_EQ(merge().boxes(), 3) << "what levels have brought before the garden was opened";
    EXPECT_EQ(merge().drop(43, 44)[0].what, What::merged);
    merge().addBox(true);
    const auto cells = merge().board().cells;
    merge().load();
    EXPECT_EQ(merge().board().cells, cells);
    EXPECT_EQ(merge().board().grade, 2);
    EXPECT_EQ(merge().board().betterBoxes, 2);
}

TEST_F(StoredMerge, TakesNoHarmFromDamage) {
    const ExpectedErrors refusals("MergeData");
    const auto fresh = MergeBoard::fresh().cells;
    for (const char* text : {"", "[]", "{", "[1,2]", R"([{"Id":0,"DragItemType":1}])"}) {
        settings().setText("MergeData", text);
        merge().load();
        EXPECT_EQ(merge().board().cells, fresh) << text;
    }
    std::string unknown = settings().getText("MergeData");
    unknown.replace(unknown.find(":13"), 3, ":27");
    settings().setText("MergeData", unknown);
    merge().load();
    EXPECT_EQ(merge().board().cells[0], MergeCell());
    EXPECT_EQ(merge().board().cells[1], fresh[1]);
}

TEST_F(StoredMerge, CreditsAtOnce) {
    begin(R"("DragItemType":17)");
    const int before = player().coins();
    EXPECT_EQ(merge().use(44)[0].what, What::paid);
    EXPECT_EQ(player().coins(), before + 100);
    merge().load();
    EXPECT_TRUE(merge().use(44).empty());
}

TEST_F(StoredMerge, KeepsItsBagAndTheTapsLeftOnTheLastThing) {
    begin(R"("DragItemType":12)");
    for (int thing = 0; thing < MergeBoard::cellCount; ++thing) merge().put({Drag1});
    for (int tap = 0; tap < 3; ++tap) merge().use(44);
    const auto bag = merge().board().bag;
    ASSERT_GT(bag.size(), 0u);
    for (int start = 0; start < 2; ++start) {
        merge().load();
        EXPECT_EQ(merge().board().bag, bag);
        EXPECT_EQ(merge().board().taps, 3);
    }
}

TEST_F(StoredMerge, PaysTimeToo) {
    begin(R"("DragItemType":21)");
    merge().use(44);
    EXPECT_EQ(PlayerLives::instance().unlimitedSeconds(), 15 * 60);
}

TEST_F(StoredMerge, HardLevelsBringTheBetterBox) {
    player().openedLevel = 60;
    merge().load();
    LevelEvent::tellWon({.number = 59, .hard = true, .highest = true, .firstPass = true});
    merge().load();
    EXPECT_EQ(merge().board().betterBoxes, 1);
}

TEST_F(StoredMerge, FreesABubbleForCoins) {
    begin(R"("DragItemType":5,"isBubble":true)");
    const int price = MergeTable::shared().bubblePrice;
    player().setCoins(price - 1);
    merge().buyBubble(44);
    EXPECT_EQ(merge().board().cells[44], (MergeCell{Drag5, false, false, true}));
    player().setCoins(price);
    merge().buyBubble(44);
    merge().load();
    EXPECT_EQ(merge().board().cells[44], MergeCell{Drag5});
    EXPECT_EQ(player().coins(), 0);
    merge().buyBubble(44);
    EXPECT_EQ(player().coins(), 0) << "there is none any more";
}

}  // namespace
}  // namespace game
