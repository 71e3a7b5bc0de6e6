// From the first frame of the play scene to the first move of the player: the level is built, and dealt while
// the goals show; then its pieces pop up, and lessons or boosters have their turn.
#pragma once

#include "engine/level/parts/part.h"

namespace engine {

class LevelEntrance : public LevelPart {
  public:
    using LevelPart::LevelPart;

    void begin();
    bool running() const { return running_; }
    bool lessonWaits() const;  // the level's lesson isn't over, and no move was made

    bool goalsShow = false;  // their panel covers the board: gestures don't count

  private:
    void showMovesOrTime();
    bool beginsWithTutorial() const;
    Sequence moveBoardIn();
    Sequence showGoals();
    Sequence showGround(bool behindGoals);
    Sequence popUpPieces();
    Sequence showTallLevel();
    void handOver();

    bool running_ = false;
    bool isWon_ = false;       // in an earlier run: only its bonus is played
    bool isAtScreen_ = false;  // on which a tall level goes on
};

}  // namespace engine
