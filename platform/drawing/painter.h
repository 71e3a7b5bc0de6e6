// What renderers draw with: pictures and triangles in the space of the object being drawn. It puts them on
// the screen, cuts them at masks and clip areas, and collects them into few calls of the graphics card.
#pragma once

#include <span>
#include <vector>

#include "platform/drawing/batches.h"
#include "platform/drawing/clip.h"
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

class Painter {
  public:
    // The picture, or the part of it between `from` and `to` (0 to 1, y up), stretched over `where`.
    void picture(const PictureInfo& picture, Rect where, Vec2 from = {0, 0}, Vec2 to = {1, 1});
    // The borders keep their size, `unit` being what one unit of the drawing measures here. Those of a
    // picture that has them on two sides only keep their shape.
    void sliced(const PictureInfo& picture, Rect where, float unit);
    // Repeated from the lower left.
    void tiled(const PictureInfo& picture, Rect where, float unit);
    // Three points a triangle. Beyond texture coordinates 0 and 1 the picture repeats.
    void triangles(const PictureInfo& picture, std::span<const PaintPoint> points);
    // A part of a texture that is no picture, such as a letter: `part` from 0 to 1, y down.
    void texture(int texture, Rect part, Rect where);

    // Where points are measured from now on; at first the space of the renderer's object.
    void setSpace(const Object::Matrix& matrix);
    void setWorldSpace() { setSpace({}); }
    // Multiplies everything that follows; at first the renderer's tint with all that acts on it.
    void setColor(Color color) { color_ = color; }
    Color color() const { return color_; }
    // Changes the tint from `lowest` to `highest` in the current space.
    void setGradient(Color bottom, Color top, float lowest, float highest);

    // What follows is left out where objects with a DimmerHole are.
    void useHoles();

    // Window pixels for one unit of the current space, and whether the space is upright on the screen.
    float pixelScale() const;
    bool upright() const { return toWindow_.b == 0 && toWindow_.c == 0 && toWindow_.a > 0; }
    // The nearest point that lies between pixels, where letters are sharp.
    Vec2 onPixel(Vec2 point) const;

    // From the world to window pixels, y down there.
    struct View {
        float scale = 1, x = 0, y = 0;
    };

    // While set, told of all that shows, in its order: whose it is, the picture (none for a letter), and its
    // corners as the window gets them. For recordings.
    using Watch = void (*)(const Renderer& owner, const PictureInfo* picture,
                           std::span<const DrawVertex> corners);
    static inline Watch watch = nullptr;

  private:
    friend class DrawList;
    void begin(const Renderer& renderer, const View& view, Color color);

    // What clip areas and masks do to something in this area.
    enum class Cut { nothing, partly, hidden };
    Cut cutOf(const Rect& area) const;
    bool needsLarge(const PictureInfo& info, float width) const;
    void quad(const PictureInfo* picture, int texture, Rect part, Rect where);
    // These put a polygon with page coordinates into the batch.
    void addCut(DrawBatch& batch, Polygon& polygon);
    void addOutside(DrawBatch& batch, Polygon& polygon, size_t firstMask);
    void add(DrawBatch& batch, const Polygon& polygon);
    Color tintAt(Vec2 point) const;
    Vec2 place(Vec2 point) const {
        return {toWindow_.a * point.x + toWindow_.c * point.y + toWindow_.tx,
                toWindow_.b * point.x + toWindow_.d * point.y + toWindow_.ty};
    }

    BatchList batches_;
    const Renderer* owner_ = nullptr;  // of what is painted now
    Rect window_;                      // where the picture lies in the window
    View view_;
    Object::Matrix toWindow_;  // from the current space, y down
    Color color_;
    bool additive_ = false;
    bool grey_ = false;

    bool gradient_ = false;
    Color gradientBottom_, gradientTop_;
    float lowest_ = 0, highest_ = 1;

    std::vector<const ClipShape*> clips_;  // all of them cut
    std::vector<const ClipShape*> masks_;
    const std::vector<ClipShape>* holes_ = nullptr;
    MaskInteraction maskInteraction_ = MaskInteraction::none;
};

}  // namespace platform
