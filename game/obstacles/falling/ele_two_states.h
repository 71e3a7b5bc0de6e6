// The base of what falls and is in one of two states, with a part of its template for each: bags are shut or
// open, lanterns dark or lit. They have a turn after each move of the player.
#pragma once

#include "game/obstacles/ele_drop_block.h"

namespace game {

class EleTwoStates : public EleDropBlock {
    COMPONENT(EleTwoStates, EleDropBlock)
  public:
    bool isOn() const { return on_; }
    virtual void afterMove() {}

    void OnSetHitPoint(int points, bool beHit, const engine::BeHitInfo& info) override;
    engine::SavedState GetStateData() const override;
    void SetStateData(const engine::SavedState& state) override;

  protected:
    virtual bool beginsOn() const { return false; }
    void setOn(bool on);  // and shows it

    Ref<Object> On_, Off_;

  private:
    bool on_ = false;
};

}  // namespace game
