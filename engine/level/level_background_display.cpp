#include "engine/level/level_background_display.h"

#include "engine/rules/cell_chain.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

void LevelBackgroundDisplay::createBackground(const LevelConfig& level, bool inEditor) {
    clear();
    cellBackgrounds_ = container();

    CellSet board, filled;  // see-through cells have a tile, but lie outside the border
    for (int column = 0; column < level.columns; ++column)
        for (int row = 0; row < level.rows; ++row) {
            const auto type = GameEnum::CellType(level.cellType(column, row));
            if (type == GameEnum::CellType::none) continue;
            filled.set(column, row, true);
            const Vec2 position{float(column), float(row)};
            if (type == GameEnum::CellType::noneTrans) {
                add("cellBackground3", position);
                continue;
            }
            board.set(column, row, true);
            add((column + row) % 2 == 0 ? "cellBackground1" : "cellBackground2", position);
        }
    if (!inEditor)
        for (const Cell hole : holesIn(filled, level.columns, level.rows))
            add("cellBackground5", {float(hole.x), float(hole.y)});

    static constexpr std::string_view pictures[] = {"edge", "cornerout", "cornerin"};
    for (const BorderPiece& piece : borderPieces(board, DiagonalCells::joined))
        if (piece.kind != BorderPiece::Kind::inside)
            add(pictures[int(piece.kind)], piece.position, piece.rotation, 1);

    if (!inEditor) addFlowMarks(level, board);
    if (!inEditor)
        for (const TallLevelScreen& screen : level.tallLevelScreens)
            addClouds(board, level.columns, screen.bottom);
}

// Wherever pieces don't simply fall down from the top: nobody could foresee a move otherwise.
void LevelBackgroundDisplay::addFlowMarks(const LevelConfig& level, const CellSet& board) {
    const auto dir = [&](Cell cell) { return GameEnum::Direction4(level.gravityDirection(cell.x, cell.y)); };
    const auto turned = [&](Cell cell) {
        while (board.get(cell.x, cell.y) && dir(cell) == GameEnum::Direction4::down) ++cell.y;
        return board.get(cell.x, cell.y);
    };
    for (int column = 0; column < level.columns; ++column)
        for (int row = 0; row < level.rows; ++row) {
            const Cell cell{column, row}, from = cell + ChainLink::previousOffset(dir(cell));
            if (!board.get(column, row) || !board.get(from.x, from.y) || !turned(cell)) continue;
            const Vec2 start{float(from.x), float(from.y)}, way = Vec2{float(column), float(row)} - start;
            add("flowMark", start + way / 2, std::atan2(way.y, way.x) * 180 / pi, 2);
        }
}

// They lie on the line between two screens: at the lower edge of the upper one, and, when the camera has
// moved on, at the upper edge of the lower one.
void LevelBackgroundDisplay::addClouds(const CellSet& board, int columns, int row) {
    for (int column = 0; column < columns; ++column) {
        if (row == 0 || !board.get(column, row) || !board.get(column, row - 1)) continue;
        Object* clouds = clone(Template("board/clouds"), cellBackgrounds_.get());
        if (!clouds) return;
        clouds->setPosition({float(column), float(row) - 0.5f});
        clouds->get<SpriteRenderer>()->flipX = column % 2 != 0;
        nodes_.emplace_back(clouds);
    }
}

void LevelBackgroundDisplay::add(std::string_view picture, Vec2 position, float rotation, int order) {
    Object* node = clone(Template("board/ground"), cellBackgrounds_.get());
    if (!node) return;
    node->setPosition({position, 1});
    node->setRotation(rotation);
    auto* sprite = node->get<SpriteRenderer>();
    sprite->picture = Picture(picture);
    sprite->order += order;
    nodes_.emplace_back(node);
}

void LevelBackgroundDisplay::clear() {
    for (const Ref<Object>& node : nodes_) destroy(node.get());
    nodes_.clear();
}

}  // namespace engine
