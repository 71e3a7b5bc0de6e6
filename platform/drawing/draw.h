// Thin lines in the world for tools: the grid of the level editor, the outline of what is about to be placed.
#pragma once

#include <string_view>

#include "platform/drawing/renderer.h"

namespace platform::Draw {

// From `start` to `end` in world space, until the object is destroyed or the scene changes. `layer` is the
// object's view layer.
Object& DrawLine(Vec3 start, Vec3 end, Color color, std::string_view layer, SortingLayer sortLayer);

}  // namespace platform::Draw
