// A mesh made at run time, such as a conveyor belt: points, texture coordinates and triangles as lists of
// equal rank. Texture coordinates span the picture from 0 to 1, y up, and repeat it beyond; the picture can
// scroll.
#pragma once

#include <vector>

#include "platform/assets/asset.h"
#include "platform/drawing/renderer.h"

namespace platform {

class MeshRenderer : public Renderer {
    COMPONENT(MeshRenderer, Renderer)
  public:
    Picture picture;
    std::vector<Vec2> points;         // in the object's space
    std::vector<Vec2> texturePoints;  // one for each point
    std::vector<Color> colors;        // one for each point, or none
    std::vector<int> triangles;       // three indices each

    Vec2 textureScale{1, 1};
    Vec2 scrollSpeed;  // pictures a second

    Rect bounds() const override;
    void draw(Painter& painter) override;
};

}  // namespace platform
