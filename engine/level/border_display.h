// Draws areas that grow together over several cells. BorderDisplayNew puts a picture on each cell that suits
// its neighbours: high clouds, lawns, tiles. BorderDisplay rings a group of cells with a border: soil.
#pragma once

#include <span>
#include <vector>

#include "engine/level/board_outline.h"
#include "platform/scene/object.h"

namespace engine {

using namespace platform;

class BorderDisplayNew {
  public:
    // The template "board/areas/NAME" is one cell: a part "Cell" with the picture, and four parts that round
    // its notches.
    void SetAssetName(std::string_view area);
    // Draws the area anew, or only the cells around the target, where one has changed.
    void Create(std::span<const KwVector2Int> cells, int targetCol = -1, int targetRow = -1);
    void Show(bool show);

  private:
    void draw(const CellSet& area, KwVector2Int cell);

    std::string area_;
    Grid<Ref<Object>> nodes_;  // a cell keeps its own, hidden while it doesn't belong to the area
    Ref<Object> root_;
};

class BorderDisplay {
  public:
    struct Part {
        KwVector2Int cell;
        Ref<Object> object;  // what stands there; its part of the border goes with it
    };
    void Create(std::span<const Part> parts);
    void Reset();

  private:
    std::vector<Ref<Object>> pieces_;
};

}  // namespace engine
