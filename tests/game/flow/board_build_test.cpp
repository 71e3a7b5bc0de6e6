// Levels of the content, built and dealt with the game's own items and templates.
#include <gmock/gmock.h>

#include "engine/board/ask_board.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/board/rope.h"
#include "engine/level/board_text.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_saver.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"
#include "game/player/player.h"
#include "items/blueJewel_type.h"
#include "platform/base/text.h"
#include "platform/drawing/sprite_renderer.h"
#include "tests/engine/built_level.h"
#include "tests/game/items.h"
#include "tests/heap_use.h"

using namespace engine;
using testing::IsEmpty;
using enum GameEnum::CellLayer;

namespace {

class Boards : public BuiltLevel {
  protected:
    Boards() { useItems(); }
    ~Boards() override { LevelSaver::instance() = {}; }

    // The board's text with a dot for each cell with a plain piece and nothing else. All pieces count as red.
    std::string text() const {
        std::string all = boardText(liveBoard()), text;
        for (std::string_view row : split(all, '\n')) {
            for (const std::string_view place : split(row, ' ')) {
                std::string cell(place);
                if (std::string_view("gbyp").find(cell[0]) != std::string_view::npos) cell[0] = 'r';
                text += cell == "r...." ? "." : cell;
                text += ' ';
            }
            text.back() = '\n';
        }
        return text;
    }
};

}  // namespace

TEST_F(Boards, ShowWhatTheLevelFileSays) {
    struct {
        const char* what;
        int level;
        const char* board;
    } cases[] = {
        {"spawners", 9102,
         ". r..S. . . . . . r..S. .\n"
         ". . . . . . . . .\n"
         ". . . . . . . . .\n"
         ". _.... _.... _.... _.... _.... _.... _.... .\n"
         ". r..S. . . r..S. . . r..S. .\n"
         ". . . . . . . . .\n"
         ". . . . . . . . .\n"},
        {"teleporters", 9103,
         ". . . . . . _.... r..O. .\n"
         ". . . . . . _.... . .\n"
         ". . . . . . _.... . .\n"
         ". . r..I. r..I. . . _.... . .\n"
         ". . _.... _.... . . _.... . .\n"
         ". . r..O. _.... . . _.... . .\n"
         ". . . _.... . . _.... . .\n"
         ". . . _.... . . _.... . .\n"},
        {"ropes", 9104,
         ". . . . . . . . .\n"
         ". . . . . . . . .\n"
         ". r...- r...- r...- . r...- r...- r...- .\n"
         ". . . r...| . . r...| . .\n"
         ". . . r...| . . r...| . .\n"
         ". . . r...+ r...- r...- . . .\n"
         ". . . . . . . . .\n"
         ". r...- r...- . . . r...- r...- .\n"
         ". . . . . . . . .\n"},
        {"belts", 9105,
         ". . . . . . . . .\n"
         ". . . . . . . . .\n"
         ". . . . r..^. . . . .\n"
         ". . . . r..^. . . . .\n"
         ". r..^. r..>. r..>. r..>. . . . .\n"
         ". r..^. . . . . r..<. r..<. r..^.\n"
         ". r..^. . . . . r..v. . r..^.\n"
         ". r..^. . . . . r..v. r..>. r..>.\n"
         ". . . . . . . . .\n"},
    };
    for (const auto& c : cases) {
        build(c.level);
        deal();
        EXPECT_EQ(text(), c.board) << c.what;
    }
    EXPECT_THAT(log.lines, IsEmpty());
}

TEST_F(Boards, AnswerWithoutTheHeap) {
    build(9104);
    deal();
    const auto askAll = [&] {
        liveBoard().findBestMatch(0, 0);
        for (int c = 0; c < liveBoard().columns; ++c)
            for (int r = 0; r < liveBoard().rows; ++r) {
                askBoard(&Board::isCellEmpty, c, r), askBoard(&Board::isCellLocked, c, r);
                askBoard(&Board::willBeFilled, c, r);
            }
    };
    askAll();  // the list of the last match grows once
    const uint64_t before = heapAllocations();
    askAll();
    EXPECT_EQ(heapAllocations() - before, 0u);
}

TEST_F(Boards, TeleportersJoinTheWaysOfTheirEnds) {
    build(9103);
    const Teleporter* exit = liveBoard().teleporterExitAt(7, 7);
    ASSERT_TRUE(exit && exit->target());
    EXPECT_EQ(exit->target()->column, 3);
    EXPECT_EQ(liveBoard().gravityAt(7, 7)->previous->cell(), (Cell{3, 4}));
    EXPECT_FALSE(liveBoard().teleporterExitAt(3, 4));
}

TEST_F(Boards, RopesFallWithTheirLastLife) {
    build(9104);
    Rope* rope = liveBoard().ropeAt(5, 6, true);  // two lives
    ASSERT_TRUE(rope);
    rope->onHit();
    rope->onHit();  // of the same blast
    EXPECT_EQ(rope->lives(), 1);
    runSeconds(0.2);
    rope->onHit();
    EXPECT_TRUE(rope->isCut);
    EXPECT_FALSE(rope->object().active());

    Rope* fixed = liveBoard().ropeAt(1, 1, true);
    fixed->onHit(true);
    EXPECT_FALSE(fixed->isCut);
}

TEST_F(Boards, ComeBackFromASave) {
    LevelSaveData& saved = LevelSaver::instance().levelSaveData;
    // One rope was cut, another hit, a spawner is at its second item. Cells outside the board are left out.
    saved.addElement(ropeHorizontal, {.row = 6, .column = 7, .itemId = 1603, .state = {{"Hit", 2}}});
    saved.addElement(ropeHorizontal, {.row = 60, .column = 7, .itemId = 1603});
    saved.addElement(drop, {.row = 8, .column = 0, .itemId = 1730, .state = {{"CurIndexInSpawnList", 1}}});
    saved.addElement(middleJewel, {.row = 0, .column = 1, .itemId = 42, .state = {{"IceShellLevel", 2}}});
    saved.addElement(middleJewel, {.row = 0, .column = 2, .itemId = 31});
    saved.addElement(middleJewel, {.row = 0, .column = 3, .itemId = 999999});
    saved.addElement(middleJewel, {.row = 0, .column = 4, .itemId = 93});  // a bubble that changes colour
    LevelSaver::instance().hasSave = true;
    build(9104);
    const int made = ItemStatistics::countInLevel(ItemTypes::blueJewel, 2);
    for (int c = 0; c < 9; ++c)
        place(liveBoard().levelData->createFromSave(c, 0,
                                                    {nullptr, saved.elementAt(middleJewel, c, 0), nullptr}));

    const std::string board = boardText(liveBoard());
    EXPECT_EQ(board.substr(board.rfind('\n') + 1), "..... P*2.. P|... ..... p?... ..... ..... ..... .....");
    EXPECT_EQ(liveBoard().ropes.size(), 1u);
    EXPECT_EQ(liveBoard().ropeAt(7, 6, true)->lives(), 2);
    EXPECT_EQ(liveBoard().levelData->spawners.at(8)->stateData().getInt("CurIndexInSpawnList", 0), 1);
    EXPECT_EQ(ItemStatistics::countInLevel(ItemTypes::blueJewel, 2), made);
}

TEST_F(Boards, AColourBombLooksAsItsPlayerIsToSeeIt) {
    build(9101);
    const auto shines = [&](bool second) {
        JewelPool::hasSecondColorBombs = second;
        JewelPool fresh;
        fresh.init();
        const Jewel* bomb = fresh.takeJewel(PieceColor::colorBomb, nullptr);
        return bomb && bomb->color == PieceColor::colorBomb && bomb->object().child("Body/Wheel/Shine");
    };
    EXPECT_TRUE(shines(true));
    EXPECT_FALSE(shines(false));
}

TEST_F(Boards, MarkTheWayOfPiecesThatDontJustFall) {
    const std::pair<int, int> marks[] = {{9101, 0}, {9110, 4}, {64, 64}};  // 64 is two wide roads
    for (const auto [number, expected] : marks) {
        build(number);
        Object& ground = createObject("CellBackgroundContainer");
        LevelBackgroundDisplay().createBackground(*liveBoard().levelConfig);
        int found = 0;
        for (Object* node : ground.children())
            found += node->get<SpriteRenderer>()->picture == Picture("flowMark");
        EXPECT_EQ(found, expected) << "level " << number;
        destroyNow(&ground);
    }
}
