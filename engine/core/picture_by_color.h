// Shows one of several pictures by the colour of the piece that an effect or an ornament belongs to.
#pragma once

#include <vector>

#include "engine/core/piece_color.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

class PictureByColor : public Component {
    COMPONENT(PictureByColor, Component)
  public:
    Ref<SpriteRenderer> render;
    std::vector<Picture> sprites;  // by PieceColor

    void changeSprite(PieceColor color);  // one that isn't plain counts as blue
};

}  // namespace engine
