// What renderers draw with: pictures, quads and triangles in the space of the object being drawn. It puts
// them on the screen, cuts them at masks and clip areas, and collects them into few calls of the graphics
// card.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "platform/drawing/pictures.h"
#include "platform/drawing/renderer.h"
#include "platform/scene/object.h"

namespace platform {

// A corner of what is drawn: place in the current space, place in the picture (0 to 1, y up), colour.
struct PaintPoint {
    Vec2 position;
    Vec2 texture;
    Color color;
};

struct DrawBatch;
struct DrawItem;

class Painter {
  public:
    // The picture, or the part of it between `from` and `to` (0 to 1, y up), stretched over `where`.
    void picture(const PictureInfo& picture, Rect where, Vec2 from = {0, 0}, Vec2 to = {1, 1});
    // Corners keep their size, `unit` being what one unit of the drawing measures here.
    void sliced(const PictureInfo& picture, Rect where, float unit);
    void tiled(const PictureInfo& picture, Rect where, float unit);
    // Three points a triangle, within the picture.
    void triangles(const PictureInfo& picture, std::span<const PaintPoint> points);
    // The same with any texture coordinates: the picture repeats beyond 0 and 1.
    void repeated(const PictureInfo& picture, std::span<const PaintPoint> points);

    // Where points are measured from now on; at first the space of the renderer's object.
    void setSpace(const Object::Matrix& matrix);
    void setWorldSpace();
    // Multiplies everything that follows; at first the renderer's tint with all that acts on it.
    void setColor(Color color);
    Color color() const { return color_; }
    // The tint at the top and the bottom of the renderer, for gradients over `area`.
    void setGradient(Color top, Color bottom, float lowest, float highest);

  private:
    friend class DrawList;
    Color color_;
};

}  // namespace platform
