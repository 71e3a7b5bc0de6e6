// Fire. Every fire counts the moves that leave it alone beside something that burns, and then spreads. Once
// the player puts one out, its kind stays where it is until the next move. Torches burn in the same way, but
// only while no fire does.
#pragma once

#include "game/obstacles/crate.h"

namespace game {

class Fire : public Crate {
    COMPONENT(Fire, Crate)
  public:
    // At most one of each kind spreads after a move.
    enum class Kind : uint8_t {
        fire,      // to a piece beside it, in whose place a new one burns
        inferno,   // burns all pieces around it
        blaze,     // runs from piece to piece
        torch,     // as a fire
        bigTorch,  // as an inferno
        count
    };

    int movesBetweenSpreads = 3;  // moves from one time to the next
    bool spreadsFast = false;     // an inferno
    bool isBlaze = false;

    virtual Kind kind() const { return isBlaze ? Kind::blaze : spreadsFast ? Kind::inferno : Kind::fire; }
    virtual bool isOn() const { return livesLeft > 0; }
    bool canSpread() const;  // something beside it burns, or it doesn't count the move

    void countMove();
    bool isDue() const { return isOn() && counter_ >= movesBetweenSpreads; }
    // True when something burns now. What takes longer goes on by itself.
    bool spread();
    void restartCounter();

    void onStart() override { showCounter(); }
    engine::SavedState stateData() const override;
    void readState(const engine::SavedState& state) override;

    static void countForTarget();  // the fires, and whether a torch can still light one

  protected:
    void onBroken() override;

  private:
    std::vector<engine::Jewel*> fuel() const;
    Sequence spreadBlaze();
    void showCounter();

    int counter_ = 0;
    Ref<Object> restless_;  // shown when the next move may make it spread
};

}  // namespace game
