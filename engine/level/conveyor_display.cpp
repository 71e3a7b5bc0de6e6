#include "engine/level/conveyor_display.h"

#include "engine/core/engine_config.h"
#include "engine/level/level_background_display.h"
#include "platform/drawing/mesh_renderer.h"

namespace engine {

Object* ConveyorDisplay::create(const BeltLink& start, const Look& look) {
    BeltMesh belt = beltMesh(start, look.shape);
    Object& object = createObject("Conveyor", LevelBackgroundDisplay::container());
    auto& mesh = object.add<MeshRenderer>();
    mesh.order = look.order;
    mesh.picture = look.picture;
    if (!look.shape.bed) {
        mesh.textureScale.x = look.picturesPerCell * float(belt.cells);
        mesh.scrollSpeed.x = -look.speed;
        // What moves on an open belt appears in its first cell and fades in its last.
        if (start.category != BeltLink::ConveyorCategory::loop)
            for (const Vec2 point : belt.texturePoints) {
                const float along = point.x * float(belt.cells);
                const float toEnd = std::min(along, float(belt.cells) - along);
                mesh.colors.push_back(Color{}.withAlpha(std::min(toEnd, 1.0f)));
            }
    }
    mesh.points = std::move(belt.points);
    mesh.texturePoints = std::move(belt.texturePoints);
    mesh.triangles = std::move(belt.triangles);
    return &object;
}

void ConveyorDisplay::drawBelt(const BeltLink& start) {
    const EngineConfig& config = Engine::instance().engineConfig;
    create(start, {{0.99f, 5, true}, Picture("arrowBg"), 0, 1, -60});
    create(start, {{0.6f, 55, false},
                   Picture("arrow"),
                   config.get("conveyorMovingSpeed"),
                   config.get("conveyorCount"),
                   -59});
    addMarks(start, Template("board/beltArrow"));
}

// Between the cells, where no piece hides them.
void ConveyorDisplay::addMarks(const BeltLink& start, const Template& mark) {
    // An open one leads from its end back to its start, too, but not on a way that could be seen.
    for (const BeltLink* link = &start; link->category != BeltLink::ConveyorCategory::end;
         link = link->next) {
        Object* arrow = clone(mark, LevelBackgroundDisplay::container());
        if (!arrow) return;
        const Vec2 from{float(link->column), float(link->row)},
            way = Vec2{float(link->next->column), float(link->next->row)} - from;
        arrow->setPosition(from + way / 2);
        arrow->setRotation(std::atan2(way.y, way.x) * 180 / pi);
        if (link->next == &start) return;
    }
}

}  // namespace engine
