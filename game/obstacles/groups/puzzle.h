// A tile of a picture, turned away from upright. Each hit turns it by a quarter; its lives are the quarters
// that it still lacks. Upright it counts for its target and stays, and when all tiles of its picture are, the
// picture shines up or turns into crates.
#pragma once

#include "game/config/item_records.h"
#include "game/obstacles/crate.h"

namespace game {

class Puzzle : public Crate {
    COMPONENT(Puzzle, Crate)
  public:
    std::string replacement;  // "Crate": what the complete picture turns into

    // The tiles of one picture. A level that has it twice numbers them.
    using Group = std::pair<engine::GameEnum::PuzzleType, int>;
    Group group() const;
    bool isResolved() const { return livesLeft == 0 && !child; }
    void reveal();
    void solve();  // at once

    void onHit(const engine::BlockHit& hit) override;
    void addVine(engine::Block* vine, int level) override;
    void readState(const engine::SavedState& state) override;
    bool canBeShuffled() const override { return false; }
    bool holdsScreen() const override { return !isResolved(); }  // nobody comes back to it

  protected:
    HitRule hitRule() const override;
    void setItemConfig(const engine::ItemConfig& config) override;
    void showLives() override;

  private:
    bool lies() const;
    float degrees() const { return float((lies() ? 90 : 0) - 90 * livesLeft); }
    Sequence rotate();
    Sequence becomeCrate();

    Ref<Object> frame_;  // of one that isn't upright yet
    SequenceHandle turning_;
};

namespace Puzzles {

bool isEveryPuzzleSolved();  // on the whole board
void solveAll();             // at once, for testers
void revealSolved(const Puzzle& last);

}  // namespace Puzzles

}  // namespace game
