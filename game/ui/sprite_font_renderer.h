// A number on the board, one sprite for each digit, centred on its object: counters of obstacles. Numbers of
// the interface are DigitText.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class SpriteFontRenderer : public Component {
    COMPONENT(SpriteFontRenderer, Component)
  public:
    std::string SpriteAtlas = "digit";  // what the names of the ten pictures begin with
    int RenderSortingOrder = 0;
    std::string RenderSortingLayer = "Default";
    float Spacing = 0.5f;  // from one digit to the next

    void DisplayNumber(int number, Color color);  // not below 0

  private:
    std::vector<Ref<SpriteRenderer>> _cachedDigits;
};

}  // namespace game
