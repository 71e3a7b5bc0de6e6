// From a match to a changed board: its power-ups go off, the other pieces gather and clear, a new power-up is
// made, and the next match is looked for meanwhile, so that several are processed side by side. When nothing
// is left to match and everything rests, the game's turn begins.
#pragma once

#include "engine/level/parts/part.h"
#include "engine/rules/match.h"

namespace engine {

class LevelMatches : public LevelPart {
  public:
    using LevelPart::LevelPart;

    void update();  // each frame
    // With a match of length 0 the board may have come to rest.
    void resolve(const Match& match);
    void resolveBest();  // of the whole board
    void resolveOf(int jewelId);
    // Something that was on its way has arrived: the turn ends, also when nothing matches.
    void resolveArrived();
    // One that the player has `paid` for clears also while a colour bomb shoots, when others wait.
    Sequence clearInTurn(Match match, bool again, bool paid = false);
    void onJewelLanded();                // the last one looks for matches of the whole board
    void matchLanded(Ref<Jewel> jewel);  // and each for one of its own
    bool isInMatch(const Jewel& jewel) const;
    bool running() const { return liveLevel().holds.clearing > 0; }

    bool lastSwapWasSideways = false;  // a line that it makes is horizontal

  private:
    Sequence clear(Match match, bool again, bool paid);
    Sequence clearOfLanded(LifeRef<Jewel> jewel);
    void countCombo();
    bool resolveNext();
    Jewel* choosePowerUpPiece(const Match& match);
    void fireDyes(const Match& match);
    void handOver();  // the rested board, to the game

    float comboTimer_ = 0;
};

}  // namespace engine
