// Shows one of several pictures by the colour of the piece that an effect or an ornament belongs to.
#pragma once

#include <vector>

#include "engine/core/game_enum.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

using namespace platform;

class ChangeSpriteByColor : public Component {
    COMPONENT(ChangeSpriteByColor, Component)
  public:
    Ref<SpriteRenderer> render;
    std::vector<Picture> sprites;  // by JewelColor

    void changeSprite(GameEnum::JewelColor color);
    void changeSprite(std::string_view colorName);  // words that name none count as blue
};

}  // namespace engine
