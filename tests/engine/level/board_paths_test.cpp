// The ways that are drawn across the board: conveyor belts and numbered lines.
#include <gmock/gmock.h>

#include "engine/level/belt_mesh.h"
#include "engine/level/jump_line_display.h"

using namespace engine;
using platform::Vec2;

namespace {

// A belt through these cells, closed to a ring as the level's data do.
class Belt {
  public:
    Belt(std::vector<Cell> cells, bool ring) : links(cells.size()) {
        for (size_t i = 0; i < cells.size(); ++i) {
            links[i].column = cells[i].x, links[i].row = cells[i].y;
            links[i].next = &links[(i + 1) % cells.size()];
            links[i].previous = &links[(i + cells.size() - 1) % cells.size()];
        }
        using Category = BeltLink::ConveyorCategory;
        links.front().category = ring ? Category::loop : Category::start;
        if (!ring) links.back().category = Category::end;
    }
    std::vector<BeltLink> links;
};

}  // namespace

TEST(BeltMesh, RunsStraightThroughItsCells) {
    const Belt belt({{4, 2}, {3, 2}, {2, 2}}, false);
    const BeltMesh mesh = beltMesh(belt.links[0], {0.6f, 55, false});
    EXPECT_EQ(mesh.cells, 3);
    ASSERT_EQ(mesh.points.size(), 8u);
    EXPECT_EQ(mesh.triangles.size(), 18u);
    for (int i = 0; i < 4; ++i) {
        EXPECT_FLOAT_EQ(mesh.points[size_t(2 * i)].x, 4.5f - float(i));
        EXPECT_FLOAT_EQ(mesh.points[size_t(2 * i)].y, 1.7f);  // its left side, on the way to the left
        EXPECT_FLOAT_EQ(mesh.points[size_t(2 * i + 1)].y, 2.3f);
        EXPECT_FLOAT_EQ(mesh.texturePoints[size_t(2 * i)].x, float(i) / 3);
    }
}

// However a belt turns, its edges go on without a jump and keep their sides.
TEST(BeltMesh, TurnsWithoutAGap) {
    for (const bool backwards : {false, true}) {
        std::vector<Cell> cells{{0, 0}, {1, 0}, {1, 1}, {2, 1}, {2, 2}, {1, 2}, {0, 2}, {0, 1}};
        if (backwards) std::ranges::reverse(cells);
        const Belt belt(cells, true);
        for (const bool bed : {false, true}) {
            const BeltMesh mesh = beltMesh(belt.links[0], {0.6f, 20, bed});
            for (size_t i = 2; i < mesh.points.size(); ++i)
                EXPECT_LE((mesh.points[i] - mesh.points[i - 2]).length(), 1.001f) << i;
            for (size_t i = 0; i + 3 < mesh.points.size(); i += 2) {
                const Vec2 across = mesh.points[i + 1] - mesh.points[i];
                const Vec2 along =
                    mesh.points[i + 2] + mesh.points[i + 3] - mesh.points[i] - mesh.points[i + 1];
                EXPECT_GE(across.x * along.y - across.y * along.x, -0.001f) << i;
            }
            EXPECT_LT((mesh.points.front() - mesh.points[mesh.points.size() - 2]).length(), 0.001f);
        }
    }
}

TEST(LinePieces, FollowTheLine) {
    using enum LinePiece::Kind;
    const struct {
        std::vector<Cell> line;
        std::vector<std::pair<LinePiece::Kind, float>> pieces;
    } cases[] = {
        {{{3, 3}}, {{end, 270}}},
        {{{3, 3}, {3, 4}}, {{end, 270}, {end, 90}}},
        {{{1, 0}, {2, 0}, {3, 0}}, {{end, 180}, {straight, 0}, {end, 0}}},
        {{{1, 0}, {1, 1}, {1, 2}}, {{end, 270}, {straight, 90}, {end, 90}}},
        {{{0, 0}, {1, 0}, {1, 1}}, {{end, 180}, {corner, 0}, {end, 90}}},     // left to above
        {{{0, 0}, {1, 0}, {1, -1}}, {{end, 180}, {corner, 90}, {end, 270}}},  // left to below
        {{{2, 0}, {1, 0}, {1, 1}}, {{end, 0}, {corner, 270}, {end, 90}}},     // right to above
        {{{1, -1}, {1, 0}, {2, 0}}, {{end, 270}, {corner, 180}, {end, 0}}},   // below to the right
    };
    for (const auto& c : cases) {
        std::vector<int> keys;
        for (const Cell cell : c.line) keys.push_back(CellMath::cellKey(cell + Cell{0, 5}));
        std::vector<std::pair<LinePiece::Kind, float>> pieces;
        for (const LinePiece& piece : linePieces(keys)) pieces.emplace_back(piece.kind, piece.rotation);
        EXPECT_EQ(pieces, c.pieces);
    }
}
