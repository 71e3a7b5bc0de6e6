// The one drawing order of the world. Each picture begins with a walk over the tree that collects what shows,
// sorts it, and has it painted; nothing of it is kept. Touches ask the same order what lies on top.
#pragma once

#include <span>
#include <vector>

#include "platform/drawing/painter.h"
#include "platform/drawing/renderer.h"

namespace platform {

class Camera;
class Canvas;
class Graphic;

class DrawList {
  public:
    static DrawList& shared();

    // Everything that shows now, from the furthest back to the front. Good until the world changes.
    struct Entry {
        Renderer* renderer;
        float alpha;    // of the opacity groups above it
        int clip;       // the innermost clip area, -1 for none
        uint16_t view;  // how it gets to the window
        bool inBand;
    };
    const std::vector<Entry>& build();
    // Builds and paints; the result is for the window.
    std::span<const DrawBatch> paint();
    // Once more what surrounds the screen, too, of what was painted last.
    std::span<const DrawBatch> paintSurroundings();

    // Interface elements that take presses at this point of the screen, the topmost first.
    std::vector<Graphic*> graphicsAt(Vec2 screen);

  private:
    // Lists are sorted on their own and then stand at one place of the list above: canvases and sorting
    // groups.
    struct Item {
        uint64_t key;
        uint32_t sequence;
        int32_t what;  // an entry, or ~list
    };
    struct List {
        std::vector<Item> items;
        bool treeOrder;
    };
    struct Clip {
        ClipShape shape;
        int above;
    };
    struct Mask {
        ClipShape shape;
        uint32_t from, to;  // layers and orders
    };
    struct Context {
        float alpha = 1;
        int clip = -1;
        int list = 0;
        int canvas = -1;  // list of the canvas; none outside canvases
        uint16_t view = 0;
        bool inCanvas = false;
    };

    void collect(const Camera* camera);
    void visit(Object& object, Context context);
    bool enter(const Object& object, DrawnPart& part, Context& context);
    bool enterCanvas(const Object& object, const Canvas& canvas, Context& context);
    void putFound(const Object& object, size_t first, const Context& context);
    int newList(bool treeOrder);
    void put(int list, uint64_t key, int32_t what);
    void flatten(int list);
    std::span<const DrawBatch> paintWith(Painter& painter, bool onlySurroundings);
    ClipShape shapeOf(const Object& object, Rect rect, uint16_t view, float rounding = 0) const;
    Painter::View viewOf(Vec2 eye, float halfHeight) const;
    static ClipShape bandIn(const Painter::View& view);

    std::vector<Entry> entries_;  // as found
    std::vector<Entry> sorted_;
    std::vector<List> lists_;
    int listCount_ = 0;
    std::vector<Renderer*> found_;  // on the object being visited
    std::vector<Clip> clips_;
    std::vector<Mask> masks_;
    std::vector<ClipShape> holes_;
    std::vector<Painter::View> views_;
    std::vector<ClipShape> bands_;  // of each camera
    std::vector<uint32_t> hiddenLayers_;
    const Camera* camera_ = nullptr;  // whose view is being collected
    const Camera* firstCamera_ = nullptr;
    int screenList_ = 0;  // canvases over the whole screen
    Painter painter_, surroundings_;
};

inline std::vector<Graphic*> graphicsAt(Vec2 screen) { return DrawList::shared().graphicsAt(screen); }

}  // namespace platform
