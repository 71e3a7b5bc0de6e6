// Shows what belongs together over several cells. Areas that grow together have a picture on each cell that
// suits its neighbours: high clouds, lawns, tiles. BorderDisplay rings a group of cells with a border: soil.
#pragma once

#include <span>
#include <vector>

#include "engine/level/board_outline.h"
#include "platform/scene/object.h"

namespace engine {

// `node` is made of the template "board/areas/NAME": a part "Cell" with the picture, and four parts that
// round its notches.
void showAreaCell(Object& node, std::string_view area, const AreaCell& look);

class BorderDisplay {
  public:
    struct Part {
        Cell cell;
        Ref<Object> object;  // what stands there; its part of the border goes with it
    };
    void create(std::span<const Part> parts);
    void reset();

  private:
    std::vector<Ref<Object>> pieces_;
};

}  // namespace engine
