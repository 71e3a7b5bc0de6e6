// A number on the board, one sprite for each digit, centred on its object: counters of obstacles. Numbers of
// the interface are DigitText.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/sprite_renderer.h"

namespace game {

class BoardNumber : public Component {
    COMPONENT(BoardNumber, Component)
  public:
    std::string pictures = "digit";  // what the names of the ten pictures begin with
    int renderSortingOrder = 0;
    std::string renderSortingLayer = "Default";
    float spacing = 0.5f;  // from one digit to the next

    void displayNumber(int number, Color color);  // not below 0

  private:
    std::vector<Ref<SpriteRenderer>> digits_;
};

}  // namespace game
