#include "engine/level/level_background_display.h"

#include "engine/rules/cell_chain.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

void LevelBackgroundDisplay::CreateBackGround(const N_LevelConfig& level, bool inEditor) {
    ClearAllNode();
    CellBgParent_ = container();

    CellSet board, filled;  // see-through cells have a tile, but lie outside the border
    for (int column = 0; column < level.col; ++column)
        for (int row = 0; row < level.row; ++row) {
            const auto type = GameEnum::cellType(level.GetCellType(column, row));
            if (type == GameEnum::cellType::NONE) continue;
            filled.set(column, row, true);
            const Vec2 position{float(column), float(row)};
            if (type == GameEnum::cellType::NONE_TRANS) {
                add("cellBackground3", position);
                continue;
            }
            board.set(column, row, true);
            add((column + row) % 2 == 0 ? "cellBackground1" : "cellBackground2", position);
        }
    if (!inEditor)
        for (const KwVector2Int hole : holesIn(filled, level.col, level.row))
            add("cellBackground5", {float(hole.x), float(hole.y)});

    static constexpr std::string_view pictures[] = {"edge", "cornerout", "cornerin"};
    for (const BorderPiece& piece : borderPieces(board, DiagonalCells::joined))
        if (piece.kind != BorderPiece::Kind::inside)
            add(pictures[int(piece.kind)], piece.position, piece.rotation, 1);

    if (!inEditor) addFlowMarks(level, board);
    if (!inEditor)
        for (const MulDisplayInfo& screen : level.mulDisplayInfo) addClouds(board, level.col, screen.bottom);
}

// Wherever pieces don't simply fall down from the top: nobody could foresee a move otherwise.
void LevelBackgroundDisplay::addFlowMarks(const N_LevelConfig& level, const CellSet& board) {
    const auto dir = [&](KwVector2Int cell) { return GameEnum::eleDir(level.GetGravityDir(cell.x, cell.y)); };
    const auto turned = [&](KwVector2Int cell) {
        while (board.get(cell.x, cell.y) && dir(cell) == GameEnum::eleDir::down) ++cell.y;
        return board.get(cell.x, cell.y);
    };
    for (int column = 0; column < level.col; ++column)
        for (int row = 0; row < level.row; ++row) {
            const KwVector2Int cell{column, row}, from = cell + ChainItemInfo::GetPreOffet(dir(cell));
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
        Object* clouds = clone(Template("board/clouds"), CellBgParent_.get());
        if (!clouds) return;
        clouds->setPosition({float(column), float(row) - 0.5f});
        clouds->get<SpriteRenderer>()->flipX = column % 2 != 0;
        nodes_.emplace_back(clouds);
    }
}

void LevelBackgroundDisplay::add(std::string_view picture, Vec2 position, float rotation, int order) {
    Object* node = clone(Template("board/ground"), CellBgParent_.get());
    if (!node) return;
    node->setPosition({position, 1});
    node->setRotation(rotation);
    auto* sprite = node->get<SpriteRenderer>();
    sprite->picture = Picture(picture);
    sprite->order += order;
    nodes_.emplace_back(node);
}

void LevelBackgroundDisplay::ClearAllNode() {
    for (const Ref<Object>& node : nodes_) destroy(node.get());
    nodes_.clear();
}

}  // namespace engine
