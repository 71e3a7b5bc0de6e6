#include "game/map/buildings/building.h"
#include "game/ui/rising_notes.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(ToolFlight) {
    using C = ToolFlight;
    c.field("tools", &C::tools_).field("arriveEffect", &C::arriveEffect_);
    c.field("toolFlyWaitTime1", &C::toolFlyWaitTime1_).field("toolFlyWaitTime2", &C::toolFlyWaitTime2_);
    c.field("flightTime", &C::flightTime_);
}

namespace {

// Bends to one side by a fifth of the way, beside a point a fifth behind the start.
Vec3 bezierControlPoint(Vec3 start, Vec3 end) {
    const Vec2 way = (end - start).xy();
    return start + Vec3{-way.x - way.y, way.x - way.y, 0} * 0.2f;
}

}  // namespace

Sequence ToolFlight::flyTo(Ref<Building> building) {
    co_await seconds(toolFlyWaitTime1_);
    for (const Ref<Object>& tool : tools_) {
        const Vec3 from = tool->position(), to = building->toolsTarget().position();
        moveAlong(*tool, bezierControlPoint(from, to), to, flightTime_)
            .ease(Ease::inSine)
            .then([this, tool, building] {
                if (building) arrive(*tool, *building);
            });
        co_await seconds(toolFlyWaitTime2_);
    }
    co_await seconds(flightTime_ - toolFlyWaitTime2_);
}

void ToolFlight::arrive(Object& tool, Building& building) {
    arrivalNotes().play();
    clone(arriveEffect_, &building.toolsTarget());
    building.toolsTarget().get<ClipPlayer>()->play();
    tool.setActive(false);
}

}  // namespace game
