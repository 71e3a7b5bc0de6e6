#include "engine/level/border_display.h"

#include "engine/level/level_background_display.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

CellSet setOf(std::span<const KwVector2Int> cells) {
    CellSet set;
    for (const KwVector2Int cell : cells) set.set(cell.x, cell.y, true);
    return set;
}

Object& borderRoot() {
    Object* root = findObject("BorderRoot");
    return root ? *root : createObject("BorderRoot", LevelBackgroundDisplay::container());
}

}  // namespace

void BorderDisplayNew::SetAssetName(std::string_view area) { area_ = area; }

void BorderDisplayNew::Create(std::span<const KwVector2Int> cells, int targetCol, int targetRow) {
    if (!root_) root_ = &createObject(area_, &borderRoot());
    const CellSet area = setOf(cells);
    const bool all = targetCol == -1 && targetRow == -1;
    for (int column = 0; column < GameDefine::CACHE_COL; ++column)
        for (int row = 0; row < GameDefine::CACHE_ROW; ++row)
            if (all || (std::abs(column - targetCol) <= 1 && std::abs(row - targetRow) <= 1))
                draw(area, {column, row});
}

void BorderDisplayNew::draw(const CellSet& area, KwVector2Int cell) {
    Object* node = nodes_.get(cell.x, cell.y).get();
    if (!area.get(cell.x, cell.y)) {
        if (node) node->setActive(false);
        return;
    }
    if (!node) {
        node = clone(Template("board/areas/" + area_), root_.get());
        if (!node) return;
        node->setLocalPosition({float(cell.x), float(cell.y)});
        nodes_.set(cell.x, cell.y, node);
    }
    const AreaCell look = areaCell(area, cell);
    Object* picture = node->child("Cell");
    picture->get<SpriteRenderer>()->picture = Picture(area_ + "Board" + char('1' + int(look.picture)));
    picture->setLocalRotation(look.rotation);
    static constexpr std::string_view notches[] = {"UpLeft", "UpRight", "DownRight", "DownLeft"};
    for (size_t i = 0; i < 4; ++i) node->child(notches[i])->setActive(look.notches[i]);
    node->setActive(true);
}

void BorderDisplayNew::Show(bool show) {
    if (root_) root_->setActive(show);
}

void BorderDisplay::Create(std::span<const Part> parts) {
    Reset();
    CellSet cells;
    Grid<Object*> objects;
    for (const Part& part : parts) {
        cells.set(part.cell.x, part.cell.y, true);
        objects.set(part.cell.x, part.cell.y, part.object.get());
    }
    static constexpr std::string_view pictures[] = {"soilEdge", "soilCornerOut", "soilCornerIn",
                                                    "soilInside"};
    for (const BorderPiece& piece : borderPieces(cells, DiagonalCells::apart)) {
        Object* node = clone(Template("board/areas/soil"), objects.get(piece.cell.x, piece.cell.y));
        if (!node) return;
        node->setPosition(piece.position);
        node->setRotation(piece.rotation);
        node->get<SpriteRenderer>()->picture = Picture(pictures[int(piece.kind)]);
        pieces_.emplace_back(node);
    }
}

void BorderDisplay::Reset() {
    for (const Ref<Object>& piece : pieces_) destroy(piece.get());
    pieces_.clear();
}

}  // namespace engine
