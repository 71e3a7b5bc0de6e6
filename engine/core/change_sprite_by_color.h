// Shows one of several pictures by the colour or power-up of the piece that an effect belongs to.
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
    // By JewelColor; the sixth also serves missiles, the seventh lines, the eighth bombs.
    std::vector<Picture> sprites;

    void changeSprite(GameEnum::JewelColor color);
    // A colour's name, or "missile", "lineH", "lineV" or "bomb"; other words count as blue.
    void changeSprite(std::string_view colorStr);
};

}  // namespace engine
