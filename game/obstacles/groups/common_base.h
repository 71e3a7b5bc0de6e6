// Obstacles of a group stand on one base, which is drawn as an area below all that are side by side.
#pragma once

#include "engine/level/border_display.h"

namespace game {

// `part` is that of `own`, made of the template "board/areas/NAME".
template <class T>
void showCommonBase(platform::Object& part, std::string_view name, const T& own,
                    const std::vector<T*>& group) {
    engine::CellSet area;
    area.set(own.column, own.row, true);
    for (const T* other : group) area.set(other->column, other->row, true);
    engine::showAreaCell(part, name, engine::areaCell(area, own.currentCell()));
}

}  // namespace game
