// The strip of a conveyor belt as a mesh: it follows the belt's cells through their middles and around
// corners. Plain rules; ConveyorDisplay shows it.
#pragma once

#include <vector>

#include "engine/rules/cell_chain.h"
#include "platform/base/geometry.h"

namespace engine {

struct BeltShape {
    float width = 0.2f;       // of a cell
    int cornerSections = 40;  // of which a turn is made
    // The belt's bed: its corners are fuller, and its picture has three parts, for the first cell, those
    // between, and the last. Otherwise the picture spans the whole belt once.
    bool bed = false;
};

struct BeltMesh {
    std::vector<platform::Vec2> points;         // the left edge and the right edge in turn
    std::vector<platform::Vec2> texturePoints;  // x along the belt, y from the left edge to the right
    std::vector<int> triangles;
    int cells = 0;
};

// From the first link of a belt along its ring.
BeltMesh beltMesh(const BeltLink& start, const BeltShape& shape);

}  // namespace engine
