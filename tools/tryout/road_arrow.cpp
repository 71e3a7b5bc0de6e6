#include "tools/tryout/road_arrow.h"

#include <algorithm>
#include <cmath>

#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace tools {

DESCRIBE(RoadArrow) {
    c.field("targetHideUVx", &RoadArrow::targetHideUVx).field("changeSpeed", &RoadArrow::changeSpeed);
}

// Four points for each piece of the way: on it and beside it, where it begins and where it ends. Two
// triangles fill the gap between the outer edges of a piece and the next.
Object* RoadArrow::create(std::span<const Vec2> way, float width, Picture picture) {
    if (way.size() < 2) return nullptr;
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i) length += (way[i] - way[i - 1]).length();

    Object& object = createObject("RoadArrow");
    auto& mesh = object.add<MeshRenderer>();
    mesh.layer = SortingLayer::Effect;
    mesh.picture = picture;
    mesh.textureScale.x = -length / width;  // towards the end of the way
    mesh.scrollSpeed.x = -1;
    float passed = 0;
    for (size_t i = 1; i < way.size(); ++i) {
        const Vec2 from = way[i - 1], to = way[i], along = to - from;
        const float piece = along.length();
        const Vec2 side = piece > 0 ? Vec2{along.y, -along.x} * (width / piece) : Vec2{};
        const float begin = 1 - passed / length, end = 1 - (passed += piece) / length;
        const int first = int(mesh.points.size());
        if (first > 0) mesh.triangles.insert(mesh.triangles.end(), {first - 1, first + 1, first - 2});
        mesh.points.insert(mesh.points.end(), {from, from + side, to + side, to});
        mesh.texturePoints.insert(mesh.texturePoints.end(), {{begin, 1}, {begin, 0}, {end, 0}, {end, 1}});
        for (const int corner : {0, 2, 1, 0, 3, 2}) mesh.triangles.push_back(first + corner);
    }
    auto& strip = object.add<RoadArrow>();
    strip.length_ = length;
    strip.showPart();
    return &object;
}

void RoadArrow::onUpdate() {
    if (currentHideUVx_ == targetHideUVx) return;
    const float step = changeSpeed * frameTime;
    currentHideUVx_ += std::clamp(targetHideUVx - currentHideUVx_, -step, step);
    showPart();
}

// What is shown fades towards the rest.
void RoadArrow::showPart() {
    auto& mesh = *object().get<MeshRenderer>();
    const float fade = 2 / length_;  // two units long
    mesh.colors.clear();
    for (const Vec2 point : mesh.texturePoints)
        mesh.colors.push_back(
            Color{}.withAlpha(std::clamp((currentHideUVx_ * (1 + fade) - point.x) / fade, 0.0f, 1.0f)));
}

}  // namespace tools
