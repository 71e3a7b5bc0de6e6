// Every picture by name: those of the atlas pages that the build makes, and those made at run time. Pages are
// loaded when something on them is first drawn. A missing picture shows a plain stand-in, with one log line.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "platform/assets/asset.h"
#include "platform/base/geometry.h"

namespace platform {

struct PictureInfo {
    uint32_t name = 0;  // interned; none for what needs no file
    int page = 0;
    Vec2 size;               // of the whole picture, in the units of its drawing
    Vec2 pivot{0.5f, 0.5f};  // fraction of the size, from the lower left
    // The part that isn't empty: where it lies in the whole picture (y up, in its units), and on the page (0
    // to 1, y down). Only this part is drawn.
    Rect trim;
    Rect texture;
    // Borders that keep their size when the picture is sliced, in its units.
    float left = 0, bottom = 0, right = 0, top = 0;
    uint32_t grey = 0;  // the same picture without colour; itself when there is none
    // The same picture with more pixels, if there is one, and from how many window pixels a unit on it is
    // shown instead.
    const PictureInfo* large = nullptr;
    float largeFrom = 0;
    bool missing = false;
    bool ownTexture = false;  // made at run time
};

// 100 units of a drawing are one unit of the world.
constexpr float unitsPerWorldUnit = 100;

class Pictures {
  public:
    static Pictures& shared();

    // Reads data/pictures/atlas.json of the application's folder; an error leaves no pictures but the
    // stand-in.
    void load();

    bool has(Picture picture) const;
    // The stand-in for names that don't exist.
    const PictureInfo& info(Picture picture);
    // A plain white spot, for everything that is one colour.
    const PictureInfo& white();

    // Has its page read on another thread, as it is shown soon.
    void readAhead(Picture picture);

    // Some are drawn in several sets, as the pieces: NAME, NAME1, NAME2. Whoever shows NAME sees that of the
    // chosen set, from 0, or else the first one.
    void chooseSet(int set);

    // Pictures made at run time, replacing one of the same name: rows from the top, 4 bytes a pixel (red,
    // green, blue, alpha), one unit each.
    Picture make(std::string_view name, int width, int height, std::span<const uint8_t> pixels);
    void remove(Picture picture);

  private:
    struct State;
    State& state_;
    Pictures();
};

}  // namespace platform
