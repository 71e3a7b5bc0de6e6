#include "platform/drawing/draw.h"

#include "platform/drawing/line_renderer.h"
#include "platform/scene/world.h"

namespace platform::Draw {

Object& DrawLine(Vec3 start, Vec3 end, Color color, std::string_view layer, SortingLayer sortLayer) {
    static Ref<Object> root;  // goes with its scene
    if (!root) root = &createObject("LineRoot");
    Object& object = createObject("line", root.get());
    object.setViewLayer(layer);
    object.setPosition(start);
    auto& line = object.add<LineRenderer>();
    line.layer = sortLayer;
    line.color = color;
    line.widths = {0.02f};
    line.worldSpace = true;
    line.points = {start, end};
    return object;
}

}  // namespace platform::Draw
