#include "platform/drawing/renderer.h"

#include <algorithm>

#include "platform/base/log.h"
#include "platform/drawing/clip_area.h"
#include "platform/drawing/sorting_group.h"
#include "platform/drawing/sorting_layers.h"
#include "platform/drawing/sprite_mask.h"
#include "platform/scene/object.h"

namespace platform {

const Choices& sortingLayers() {
    static const Choices layers{
        {"Default", int64_t(SortingLayer::Default)},     {"Tile", int64_t(SortingLayer::Tile)},
        {"GameBoard", int64_t(SortingLayer::GameBoard)}, {"Cage", int64_t(SortingLayer::Cage)},
        {"Ghost", int64_t(SortingLayer::Ghost)},         {"Effect", int64_t(SortingLayer::Effect)},
        {"UILayer", int64_t(SortingLayer::UILayer)}};
    return layers;
}

SortingLayer sortingLayer(std::string_view name) {
    for (const auto& [word, layer] : sortingLayers())
        if (word == name) return SortingLayer(layer);
    logWarning("No sorting layer \"", name, "\"");
    return SortingLayer::Default;
}

std::string_view layerName(SortingLayer layer) { return sortingLayers()[size_t(layer)].first; }

Rect boundsOf(std::span<const Vec2> points) {
    if (points.empty()) return {};
    Vec2 low = points[0], high = points[0];
    for (const Vec2& p : points) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect boundsOf(const Object& object, std::span<const Vec2> points) {
    std::vector<Vec2> world;
    for (const Vec2& point : points) world.push_back(object.toWorld(point).xy());
    return boundsOf(world);
}

Rect boundsOf(const Object& object, Rect rect) {
    const Vec2 corners[] = {
        object.toWorld(Vec2{rect.x, rect.y}).xy(), object.toWorld(Vec2{rect.right(), rect.y}).xy(),
        object.toWorld(Vec2{rect.right(), rect.top()}).xy(), object.toWorld(Vec2{rect.x, rect.top()}).xy()};
    return boundsOf(corners);
}

DESCRIBE(DrawnPart) {}

DESCRIBE(Renderer) {
    c.field("layer", &Renderer::layer, sortingLayers());
    c.field("order", &Renderer::order);
    c.field("visible", &Renderer::visible);
    c.field("color", &Renderer::color);
    c.field("additive", &Renderer::additive);
    c.field("grey", &Renderer::grey);
    c.field("intensity", &Renderer::intensity);
    c.field("inBand", &Renderer::inBand);
    c.field("surrounds", &Renderer::surrounds);
    c.field("maskInteraction", &Renderer::maskInteraction,
            {{"none", int64_t(MaskInteraction::none)},
             {"inside", int64_t(MaskInteraction::inside)},
             {"outside", int64_t(MaskInteraction::outside)}});
}

DESCRIBE(SpriteMask) {
    c.field("size", &SpriteMask::size);
    c.field("offset", &SpriteMask::offset);
    c.field("fromLayer", &SpriteMask::fromLayer, sortingLayers());
    c.field("fromOrder", &SpriteMask::fromOrder);
    c.field("toLayer", &SpriteMask::toLayer, sortingLayers());
    c.field("toOrder", &SpriteMask::toOrder);
}

DESCRIBE(SortingGroup) {
    c.field("layer", &SortingGroup::layer, sortingLayers());
    c.field("order", &SortingGroup::order);
}

DESCRIBE(ClipArea) {}

DESCRIBE(OpacityGroup) { c.field("alpha", &OpacityGroup::alpha); }

}  // namespace platform
