// The idle hint: points at a possible move when the player leaves a resting board alone. An automatic player
// makes the move itself.
#pragma once

#include "engine/level/parts/part.h"
#include "engine/rules/match.h"

namespace engine {

class LevelHint : public LevelPart {
  public:
    using LevelPart::LevelPart;

    void begin();   // with the level
    void update();  // each frame
    void show();
    void showWhenLanded();  // as soon as the board has landed
    void hide();
    std::vector<Jewel*> findTaps() const;  // power-ups that a tap fires

    bool playsItself = false;  // makes the moves that it would show

  private:
    float fullDelay() const;
    Sequence waitAndShow();
    void pointAt(const Match& move);

    float delay_ = 5;
    std::vector<Match> moves_;
    float index_ = 0;  // a half more for each time that a hint was shown
};

}  // namespace engine
