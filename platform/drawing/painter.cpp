#include "platform/drawing/painter.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/screen.h"

namespace platform {
namespace {

constexpr float mostRepeats = 64;  // of a picture along one triangle

bool overlap(const Rect& a, const Rect& b) {
    return a.x < b.right() && b.x < a.right() && a.y < b.top() && b.y < a.top();
}
bool holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.right() <= outer.right() && inner.y >= outer.y &&
           inner.top() <= outer.top();
}

bool tooBright(const Color& c) { return c.r > 1 || c.g > 1 || c.b > 1; }
Color beyond(const Color& c) {
    return {std::max(c.r - 1, 0.0f), std::max(c.g - 1, 0.0f), std::max(c.b - 1, 0.0f), c.a};
}

DrawVertex vertex(float x, float y, float u, float v, const Color& color, bool additive) {
    const float alpha = std::clamp(color.a, 0.0f, 1.0f) * 255;
    const auto channel = [alpha](float value) {
        return uint8_t(std::clamp(value, 0.0f, 1.0f) * alpha + 0.5f);
    };
    return {x,
            y,
            channel(color.r),
            channel(color.g),
            channel(color.b),
            additive ? uint8_t(0) : uint8_t(alpha + 0.5f),
            u,
            v};
}

Rect boundsOf(const Polygon& polygon) {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (int i = 0; i < polygon.count; ++i) {
        const Corner& c = polygon.corners[size_t(i)];
        low = {std::min(low.x, c.x), std::min(low.y, c.y)};
        high = {std::max(high.x, c.x), std::max(high.y, c.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void addFan(DrawBatch& batch, int first, int count) {
    for (int i = 2; i < count; ++i) {
        const int triangle[] = {first, first + i - 1, first + i};
        batch.indices.insert(batch.indices.end(), triangle, triangle + 3);
    }
}

}  // namespace

void Painter::begin(const Renderer& renderer, const View& view, Color color) {
    owner_ = &renderer;
    view_ = view;
    additive_ = renderer.additive;
    grey_ = renderer.grey;
    gradient_ = false;
    color_ = color;
    setSpace(renderer.object().matrix());
}

void Painter::setSpace(const Object::Matrix& m) {
    const float s = view_.scale;
    toWindow_ = {m.a * s, -m.b * s, m.c * s, -m.d * s, m.tx * s + view_.x, view_.y - m.ty * s, 0};
}

void Painter::setGradient(Color bottom, Color top, float lowest, float highest) {
    gradient_ = !(bottom == Color{} && top == Color{}) && highest > lowest;
    gradientBottom_ = bottom;
    gradientTop_ = top;
    lowest_ = lowest;
    highest_ = highest;
}

void Painter::useHoles() {
    maskInteraction_ = MaskInteraction::outside;
    masks_.clear();
    for (const ClipShape& hole : *holes_) masks_.push_back(&hole);
}

float Painter::pixelScale() const { return std::hypot(toWindow_.c, toWindow_.d); }

Vec2 Painter::onPixel(Vec2 point) const {
    if (!upright() || toWindow_.d == 0) return point;
    const Vec2 pixel = place(point);
    return {(std::round(pixel.x) - toWindow_.tx) / toWindow_.a,
            (std::round(pixel.y) - toWindow_.ty) / toWindow_.d};
}

Color Painter::tintAt(Vec2 point) const {
    if (!gradient_) return color_;
    const float t = std::clamp((point.y - lowest_) / (highest_ - lowest_), 0.0f, 1.0f);
    return color_ * lerp(gradientBottom_, gradientTop_, t);
}

// Small windows show pages of fewer pixels.
bool Painter::needsLarge(const PictureInfo& info, float width) const {
    const float unit = width / info.size.x * std::hypot(toWindow_.a, toWindow_.b);
    return info.large && unit > info.largeFrom * std::min(1.0f, Screen::shared().windowPixelScale());
}

void Painter::picture(const PictureInfo& given, Rect where, Vec2 from, Vec2 to) {
    const PictureInfo& coloured = needsLarge(given, where.w / (to.x - from.x)) ? *given.large : given;
    const PictureInfo& info = grey_ ? Pictures::shared().info(Picture::fromId(given.grey)) : coloured;
    const Rect trim{info.trim.x / info.size.x, info.trim.y / info.size.y, info.trim.w / info.size.x,
                    info.trim.h / info.size.y};
    // Shadows may reach beyond the picture's edges.
    const Vec2 low{from.x > 0 ? std::max(from.x, trim.x) : trim.x,
                   from.y > 0 ? std::max(from.y, trim.y) : trim.y};
    const Vec2 high{to.x < 1 ? std::min(to.x, trim.right()) : trim.right(),
                    to.y < 1 ? std::min(to.y, trim.top()) : trim.top()};
    if (low.x >= high.x || low.y >= high.y) return;

    const Vec2 unit{where.w / (to.x - from.x), where.h / (to.y - from.y)};
    const Vec2 page{info.texture.w / trim.w, info.texture.h / trim.h};
    quad(&info, info.page,
         {info.texture.x + (low.x - trim.x) * page.x, info.texture.y + (trim.top() - high.y) * page.y,
          (high.x - low.x) * page.x, (high.y - low.y) * page.y},
         {where.x + (low.x - from.x) * unit.x, where.y + (low.y - from.y) * unit.y, (high.x - low.x) * unit.x,
          (high.y - low.y) * unit.y});
}

void Painter::sliced(const PictureInfo& info, Rect where, float unit) {
    // Borders shrink together where there is no room for both.
    const auto edges = [](float low, float high, float start, float length, float size, float unit, float* at,
                          float* part) {
        const float borders = (low + high) * unit;
        const float shrink = borders > length ? length / borders : 1;
        const float positions[] = {start, start + low * unit * shrink, start + length - high * unit * shrink,
                                   start + length};
        const float parts[] = {0, low / size, 1 - high / size, 1};
        std::copy(positions, positions + 4, at);
        std::copy(parts, parts + 4, part);
    };
    // A picture with borders on two sides only keeps the shape of its ends, whatever its thickness.
    const bool across = info.left + info.right > 0, upwards = info.bottom + info.top > 0;
    float x[4], u[4], y[4], v[4];
    edges(info.left, info.right, where.x, where.w, info.size.x, upwards ? unit : where.h / info.size.y, x, u);
    edges(info.bottom, info.top, where.y, where.h, info.size.y, across ? unit : where.w / info.size.x, y, v);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.w > 0 && part.h > 0)
                picture(info, part, {u[column], v[row]}, {u[column + 1], v[row + 1]});
        }
    }
}

void Painter::tiled(const PictureInfo& info, Rect where, float unit) {
    const Vec2 size = info.size * unit;
    if (where.w / size.x > mostRepeats * 4 || where.h / size.y > mostRepeats * 4) return picture(info, where);
    for (float y = where.y; y < where.top() - size.y * 0.001f; y += size.y) {
        for (float x = where.x; x < where.right() - size.x * 0.001f; x += size.x) {
            const Vec2 part{std::min(1.0f, (where.right() - x) / size.x),
                            std::min(1.0f, (where.top() - y) / size.y)};
            picture(info, {x, y, size.x * part.x, size.y * part.y}, {0, 0}, part);
        }
    }
}

void Painter::texture(int texture, Rect part, Rect where) { quad(nullptr, texture, part, where); }

Painter::Cut Painter::cutOf(const Rect& area) const {
    if (!overlap(area, window_)) return Cut::hidden;
    Cut cut = Cut::nothing;
    for (const ClipShape* clip : clips_) {
        if (!overlap(area, clip->bounds)) return Cut::hidden;
        if (!clip->upright || !holds(clip->bounds, area)) cut = Cut::partly;
    }
    if (maskInteraction_ == MaskInteraction::none) return cut;
    bool touched = false;
    for (const ClipShape* mask : masks_) touched |= overlap(area, mask->bounds);
    if (touched) return Cut::partly;
    return maskInteraction_ == MaskInteraction::inside ? Cut::hidden : cut;
}

void Painter::quad(const PictureInfo* picture, int texture, Rect part, Rect where) {
    const Vec2 points[] = {
        {where.x, where.y}, {where.right(), where.y}, {where.right(), where.top()}, {where.x, where.top()}};
    const Vec2 pages[] = {
        {part.x, part.top()}, {part.right(), part.top()}, {part.right(), part.y}, {part.x, part.y}};
    Vec2 corners[4], low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (int i = 0; i < 4; ++i) {
        const Vec2 p = corners[i] = place(points[i]);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
    const Cut cut = cutOf(area);
    if (cut == Cut::hidden || color_.a <= 0) return;

    DrawBatch& batch = batches_.batchFor(texture, area);
    const size_t first = batch.vertices.size();
    if (cut == Cut::nothing && !gradient_ && !tooBright(color_)) {
        DrawVertex v = vertex(0, 0, 0, 0, color_, additive_);
        for (int i = 0; i < 4; ++i) {
            v.x = corners[i].x;
            v.y = corners[i].y;
            v.u = pages[i].x;
            v.v = pages[i].y;
            batch.vertices.push_back(v);
        }
        addFan(batch, int(first), 4);
    } else {
        Polygon polygon;
        for (int i = 0; i < 4; ++i)
            polygon.add({corners[i].x, corners[i].y, pages[i].x, pages[i].y, tintAt(points[i])});
        if (cut == Cut::nothing)
            add(batch, polygon);
        else
            addCut(batch, polygon);
    }
    if (watch) watch(*owner_, picture, std::span(batch.vertices).subspan(first));
}

void Painter::triangles(const PictureInfo& given, std::span<const PaintPoint> points) {
    if (points.empty() || color_.a <= 0) return;
    const PictureInfo& info = grey_ ? Pictures::shared().info(Picture::fromId(given.grey)) : given;
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const PaintPoint& point : points) {
        const Vec2 p = place(point.position);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
    const Cut cut = cutOf(area);
    if (cut == Cut::hidden) return;
    DrawBatch& batch = batches_.batchFor(info.page, area);
    const size_t firstVertex = batch.vertices.size();

    const Rect trim{info.trim.x / info.size.x, info.trim.y / info.size.y, info.trim.w / info.size.x,
                    info.trim.h / info.size.y};
    // From coordinates in one repetition of the picture to the page.
    const auto toPage = [&](Polygon& polygon, float column, float row) {
        for (int i = 0; i < polygon.count; ++i) {
            Corner& corner = polygon.corners[i];
            corner.u = info.texture.x + (corner.u - column - trim.x) / trim.w * info.texture.w;
            corner.v = info.texture.y + (trim.top() - (corner.v - row)) / trim.h * info.texture.h;
        }
        if (cut == Cut::nothing)
            add(batch, polygon);
        else
            addCut(batch, polygon);
    };
    for (size_t i = 0; i + 2 < points.size(); i += 3) {
        Polygon triangle;
        Vec2 first{1e9f, 1e9f}, last{-1e9f, -1e9f};
        for (size_t k = i; k < i + 3; ++k) {
            const PaintPoint& point = points[k];
            const Vec2 p = place(point.position);
            triangle.add({p.x, p.y, point.texture.x, point.texture.y, tintAt(point.position) * point.color});
            first = {std::min(first.x, point.texture.x), std::min(first.y, point.texture.y)};
            last = {std::max(last.x, point.texture.x), std::max(last.y, point.texture.y)};
        }
        constexpr float edge = 0.0001f;  // rounding must not make another repetition
        if (first.x >= trim.x - edge && first.y >= trim.y - edge && last.x <= trim.right() + edge &&
            last.y <= trim.top() + edge) {
            toPage(triangle, 0, 0);
            continue;
        }
        if (last.x - first.x > mostRepeats || last.y - first.y > mostRepeats) continue;
        for (float row = std::floor(first.y + edge); row < last.y - edge || row == std::floor(first.y + edge);
             ++row) {
            for (float column = std::floor(first.x + edge);
                 column < last.x - edge || column == std::floor(first.x + edge); ++column) {
                const Rect cell{column + trim.x, row + trim.y, trim.w, trim.h};
                Polygon a, b;
                keepSide(
                    triangle, [&](const Corner& c) { return c.u - cell.x + edge; }, a);
                keepSide(
                    a, [&](const Corner& c) { return cell.right() - c.u + edge; }, b);
                keepSide(
                    b, [&](const Corner& c) { return c.v - cell.y + edge; }, a);
                keepSide(
                    a, [&](const Corner& c) { return cell.top() - c.v + edge; }, b);
                if (b.count) toPage(b, column, row);
            }
        }
    }
    if (watch) watch(*owner_, &info, std::span(batch.vertices).subspan(firstVertex));
}

void Painter::addCut(DrawBatch& batch, Polygon& polygon) {
    for (const ClipShape* clip : clips_) split(polygon, *clip, [](const Polygon&) {});
    if (polygon.count == 0) return;
    if (maskInteraction_ == MaskInteraction::none)
        add(batch, polygon);
    else
        addOutside(batch, polygon, 0);
}

// Goes through the masks with what is left outside those before; what is inside of one is inside for good.
void Painter::addOutside(DrawBatch& batch, Polygon& polygon, size_t firstMask) {
    // One that lies elsewhere would only cut it into more pieces.
    const Rect area = boundsOf(polygon);
    while (firstMask < masks_.size() && !overlap(area, masks_[firstMask]->bounds)) ++firstMask;
    if (firstMask == masks_.size()) {
        if (maskInteraction_ == MaskInteraction::outside) add(batch, polygon);
        return;
    }
    split(polygon, *masks_[firstMask], [&](const Polygon& part) {
        Polygon rest = part;
        addOutside(batch, rest, firstMask + 1);
    });
    if (maskInteraction_ == MaskInteraction::inside && polygon.count) add(batch, polygon);
}

void Painter::add(DrawBatch& batch, const Polygon& polygon) {
    const auto put = [&](auto color, bool additive) {
        const int first = int(batch.vertices.size());
        for (int i = 0; i < polygon.count; ++i) {
            const Corner& c = polygon.corners[i];
            batch.vertices.push_back(vertex(c.x, c.y, c.u, c.v, color(c.color), additive));
        }
        addFan(batch, first, polygon.count);
    };
    put([](const Color& c) { return c; }, additive_);
    const auto end = polygon.corners.begin() + polygon.count;
    if (std::any_of(polygon.corners.begin(), end, [](const Corner& c) { return tooBright(c.color); }))
        put(beyond, true);  // vertex colours end at white: the rest is added as light
}

}  // namespace platform
