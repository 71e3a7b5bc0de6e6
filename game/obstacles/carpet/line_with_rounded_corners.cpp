#include "game/obstacles/carpet/line_with_rounded_corners.h"

#include <algorithm>

#include "engine/core/cell.h"
#include "platform/drawing/ribbon.h"

namespace game {

DESCRIBE(LineWithRoundedCorners) {
    using C = LineWithRoundedCorners;
    c.field("picture", &C::picture_).field("width", &C::width_);
    c.field("headBody", &C::headBody_).field("rearBody", &C::rearBody_);
}

namespace {

constexpr float density = 0.1f;       // cells from one point to the next
constexpr float smoothFactor = 0.2f;  // of a corner: 0.5 cuts straight across it, 0 leaves it sharp
constexpr float reach = 0.22f;        // of the cloth beyond the middles of the first and last cell

Vec2 cellAt(const std::vector<int>& line, size_t index) {
    const engine::Cell cell = engine::CellMath::cellOfKey(line[index]);
    return {float(cell.x), float(cell.y)};
}

}  // namespace

Vec2 pointOnLine(const std::vector<int>& jumpLine, float along) {
    if (jumpLine.empty()) return {};
    const auto last = int(jumpLine.size()) - 1;
    const int index = std::clamp(int(std::floor(along + 0.5f)), 0, last);
    const Vec2 cell = cellAt(jumpLine, size_t(index));
    // From its middle to the edges that the line crosses. It enters the first cell and leaves the last one
    // straight on.
    Vec2 in = index > 0 ? (cellAt(jumpLine, size_t(index) - 1) - cell) / 2 : Vec2{};
    Vec2 out = index < last ? (cellAt(jumpLine, size_t(index) + 1) - cell) / 2 : Vec2{};
    if (last == 0) out = {0.5f, 0};
    if (index == 0) in = -out;
    if (index == last) out = -in;
    const float share = along - float(index) + 0.5f;
    if (in == -out) return cell + lerp(in, out, share);
    return bezier(cell + in, cell + in * (2 * smoothFactor), cell + out * (2 * smoothFactor), cell + out,
                  share)
        .xy();
}

void LineWithRoundedCorners::show(std::vector<int> jumpLine, float atHead, float atRear) {
    jumpLine_ = std::move(jumpLine);
    from_ = atHead - reach;
    to_ = float(jumpLine_.size()) - 1 - atRear + reach;
    place(headBody_.get(), from_, to_);
    place(rearBody_.get(), to_, from_);
}

void LineWithRoundedCorners::place(Object* roll, float along, float towards) const {
    if (!roll) return;
    constexpr float step = 0.05f;
    const Vec2 point = pointOnLine(jumpLine_, along);
    const Vec2 way = pointOnLine(jumpLine_, along + (towards > along ? step : -step)) - point;
    roll->setLocalPosition({point.x, point.y, roll->localPosition().z});
    roll->setLocalRotation(std::atan2(way.y, way.x) * 180 / pi);
}

Vec2 LineWithRoundedCorners::middle() const { return pointOnLine(jumpLine_, (from_ + to_) / 2); }

Rect LineWithRoundedCorners::bounds() const {
    std::vector<Vec2> corners;
    for (size_t i = 0; i < jumpLine_.size(); ++i)
        for (const float side : {-0.6f, 0.6f}) corners.push_back(cellAt(jumpLine_, i) + Vec2{side, side});
    return boundsOf(object(), corners);
}

// A cell of the line is a repetition of the cloth, whose pattern so stays where it is while its ends roll.
void LineWithRoundedCorners::draw(Painter& painter) {
    if (jumpLine_.empty() || to_ <= from_) return;
    static std::vector<RibbonPoint> ribbon;
    ribbon.clear();
    const int steps = std::max(1, int(std::ceil((to_ - from_) / density)));
    for (int i = 0; i <= steps; ++i) {
        const float along = lerp(from_, to_, float(i) / float(steps));
        ribbon.push_back({pointOnLine(jumpLine_, along), width_, along + 1, Color{}});
    }
    drawRibbon(painter, Pictures::shared().info(picture_), ribbon);
}

}  // namespace game
