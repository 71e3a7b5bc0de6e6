// The score of pieces that clear floats up where they were, in their colour: small, short, and gone before
// the next move. HeaderScore hands in what each piece counts. Neighbours that clear in one frame show one
// number, which is white for several colours.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"
#include "game/ui/board_number.h"

namespace game {

// One number. Its clip moves it and ends it.
class JewelScore : public Component {
    COMPONENT(JewelScore, Component)
  public:
    void setScore(int score, engine::PieceColor color);
    void onUpdate() override;

  private:
    std::vector<Color> colors_;  // by PieceColor; white for pieces without one
    Ref<BoardNumber> digits_;
};

class ClearedScores {
  public:
    void add(int score, Vec2 place, engine::PieceColor color);
    void show();  // all of this frame

  private:
    struct Sum {
        engine::PieceColor color;
        int score = 0;
        Vec2 low, high;  // the corners of their cells' middles
        bool touches(Vec2 place) const;
    };
    std::vector<Sum> sums_;
};

}  // namespace game
