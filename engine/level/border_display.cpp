#include "engine/level/border_display.h"

#include "platform/base/log.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/scene/world.h"

namespace engine {

void showAreaCell(Object& node, std::string_view area, const AreaCell& look) {
    Object* picture = node.child("Cell");
    picture->get<SpriteRenderer>()->picture = Picture(concat(area, "Board", int(look.picture) + 1));
    picture->setLocalRotation(look.rotation);
    static constexpr std::string_view notches[] = {"UpLeft", "UpRight", "DownRight", "DownLeft"};
    for (size_t i = 0; i < 4; ++i) node.child(notches[i])->setActive(look.notches[i]);
}

void BorderDisplay::create(std::span<const Part> parts) {
    reset();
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

void BorderDisplay::reset() {
    for (const Ref<Object>& piece : pieces_) destroy(piece.get());
    pieces_.clear();
}

}  // namespace engine
