// A tile of a picture, turned away from upright. Each hit turns it by a quarter; its lives are the quarters
// that it still lacks. Upright it counts for its target and stays, and when all tiles of its picture are, the
// picture shines up or turns into crates.
#pragma once

#include "game/config/item_records.h"
#include "game/obstacles/ele_crate.h"

namespace game {

class ElePuzzle : public EleCrate {
    COMPONENT(ElePuzzle, EleCrate)
  public:
    std::string Replacement;  // "Crate": what the complete picture turns into

    // The tiles of one picture. A level that has it twice numbers them.
    using Group = std::pair<engine::GameEnum::puzzelType, int>;
    Group group() const;
    bool IsResolved() const { return HitLives == 0 && !Child; }
    void Reveal();

    void OnHit(const engine::BlockHit& hit) override;
    void AddCirrus(engine::Block* cirrus, int lev) override;
    void SetStateData(const engine::SavedState& state) override;
    bool CanBeReset() const override { return false; }
    bool IsBlockScreenSwitch() const override { return !IsResolved(); }  // nobody comes back to it

  protected:
    HitRule hitRule() const override;
    void SetItemConfig(const engine::N_ItemConfig& config) override;
    void showLives() override;

  private:
    bool lies() const;
    float degrees() const { return float((lies() ? 90 : 0) - 90 * HitLives); }
    Sequence Rotate();
    Sequence becomeCrate();

    Ref<Object> frame_;  // of one that isn't upright yet
    SequenceHandle turning_;
};

namespace PuzzleHandle {

bool IsAllPuzzleSolved();  // on the whole board
void OnPuzzleResolve(const ElePuzzle& last);

}  // namespace PuzzleHandle

}  // namespace game
