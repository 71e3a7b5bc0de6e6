// A picture in the world: pieces, tiles, backgrounds. Its size is that of the picture, 100 units of the
// drawing being one unit of the world, unless `size` says otherwise.
#pragma once

#include "platform/assets/asset.h"
#include "platform/drawing/renderer.h"

namespace platform {

// How a picture fills a size that isn't its own: stretched; stretched between its borders; repeated.
enum class PictureMode : uint8_t { simple, sliced, tiled };

class SpriteRenderer : public Renderer {
    COMPONENT(SpriteRenderer, Renderer)
  public:
    Picture picture;
    Vec2 size;  // apart from the object's scale; 0 for the picture's own
    PictureMode mode = PictureMode::simple;
    bool flipX = false;
    bool flipY = false;

    Vec2 drawnSize() const;  // before the object's scale
    Rect localRect() const;  // around the picture's pivot
    Rect bounds() const override;
    void draw(Painter& painter) override;
};

}  // namespace platform
