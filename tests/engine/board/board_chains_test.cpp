#include <gtest/gtest.h>

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "tests/engine/built_level.h"
#include "tests/engine/item_table.h"

using namespace engine;
using enum GameEnum::CellLayer;

namespace {

class Chains : public BuiltLevel {
  protected:
    // Rows from the top. v ^ < > tell how pieces come into the cell, # is a hole, . neither; x closes the
    // cell's end: no pieces come in, and no fruit leaves.
    static LevelConfig draw(const std::string& text, GameEnum::CellLayer layer) {
        std::vector<std::string> rows;
        std::istringstream lines(text);
        for (std::string line; lines >> line;) rows.push_back(line);
        LevelConfig config(1, int(rows[0].size()), int(rows.size()));
        for (int c = 0; c < config.columns; ++c)
            for (int r = 0; r < config.rows; ++r) {
                const char sign = rows[size_t(config.rows - 1 - r)][size_t(c)];
                if (sign == '#') {
                    config.setItemId(c, r, fixBackground, 1);
                    config.setItemId(c, r, gravity, -1);
                }
                if (const size_t dir = std::string_view("v^<>").find(sign); dir != std::string_view::npos)
                    config.setItemId(c, r, layer, (layer == gravity ? 1401 : 1501) + int(dir));
                for (int end : {1, 2})
                    if (sign == 'x') config.cellValues[CellValues::makeKey(int(gravity), c, r, end)] = 0;
            }
        return config;
    }

    static std::string name(Cell cell) { return concat(cell.x, ",", cell.y); }

    static void addCell(std::string& text, Cell cell) {
        if (!text.empty()) text += ' ';
        text += name(cell);
    }

    // Each chain from its head; * stands for the head again, at the end of a ring.
    template <class Link>
    static void append(std::string& text, const Link* head) {
        if (!text.empty()) text += " | ";
        const Link* at = head;
        do {
            if (at != head) text += ' ';
            text += name(at->cell());
            at = at->next;
        } while (at && at != head);
        if (at) text += " *";
    }

    ItemTable items;
};

}  // namespace

TEST_F(Chains, PiecesFallAlongTheArrows) {
    struct {
        const char *board, *chains, *entries, *ends;
    } cases[] = {
        {"..\n..", "0,1 0,0 | 1,1 1,0", "0,1 1,1", "0,0 1,0"},
        {"x.\n.x", "0,1 0,0 | 1,1 1,0", "1,1", "0,0"},
        // Under a hole nothing comes in; sideways from the left edge.
        {".#.\n...\n>>.", "0,0 1,0 | 0,2 0,1 | 1,1 | 2,2 2,1 2,0", "0,0 0,2 2,2", "0,1 1,0 1,1 2,0"},
        // Against one another: both come in at their own edge.
        {"v\n^", "0,0 | 0,1", "0,0 0,1", "0,0 0,1"},
        // A ring of arrows has neither entry nor end.
        {"^>\n<v", "", "", ""},
    };
    for (const auto& c : cases) {
        build(draw(c.board, gravity));
        std::string chains, entries, ends;
        for (const auto& [key, link] : liveBoard().gravityLinks) {
            if (!link->previous) append(chains, link);
            if (liveBoard().levelData->isFruitExit(link->column, link->row)) addCell(ends, link->cell());
        }
        for (const GravityLink* link : liveBoard().entries) addCell(entries, link->cell());
        EXPECT_EQ(chains, c.chains) << c.board;
        EXPECT_EQ(entries, c.entries) << c.board;
        EXPECT_EQ(ends, c.ends) << c.board;
    }
    // The last one still is a ring, and questions about it end.
    const GravityLink* link = liveBoard().gravityAt(0, 0);
    EXPECT_EQ(link->next->next->next->next, link);
    EXPECT_FALSE(liveBoard().willBeFilled(0, 0));
}

TEST_F(Chains, EveryBeltEndsWhereItBegins) {
    struct {
        const char *board, *belts;
        bool loop;
    } cases[] = {
        {"...\n>>>\n...", "0,1 1,1 2,1 *", false},
        {">>.\n.v.\n.v>", "0,2 1,2 1,1 1,0 2,0 *", false},
        {"^>>\n^.v\n<<v", "0,1 0,2 1,2 2,2 2,1 2,0 1,0 0,0 *", true},
        {">..\n...\n..<", "", false},
    };
    for (const auto& c : cases) {
        build(draw(c.board, conveyor));
        std::string belts;
        for (const BeltLink* first : liveBoard().levelData->conveyorStartList()) {
            append(belts, first);
            using Category = BeltLink::ConveyorCategory;
            EXPECT_EQ(first->category, c.loop ? Category::loop : Category::start) << c.board;
            EXPECT_EQ(first->previous->category, c.loop ? Category::loop : Category::end) << c.board;
        }
        EXPECT_EQ(belts, c.belts) << c.board;
        EXPECT_EQ(liveBoard().levelData->needsElementTurns(), c.belts[0] != 0) << c.board;
    }
}

TEST_F(Chains, AHigherScreenHasItsOwnEntries) {
    build(LevelConfig(1, 2, 12));
    liveBoard().levelData->updateGravity(3, 7);
    const auto& entries = liveBoard().entries;
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0]->cell(), (Cell{0, 7}));
    EXPECT_FALSE(liveBoard().gravityAt(0, 8));
    EXPECT_TRUE(liveBoard().levelData->isFruitExit(1, 3));
}
