// A cell under a roll carpet. The carpet itself knows what lies where and rolls up; its first and its last
// cell take the hits for it.
#pragma once

#include "game/obstacles/crate.h"

namespace game {

class RollCarpet;

class CarpetCell : public Crate {
    COMPONENT(CarpetCell, Crate)
  public:
    int lineNumber() const { return itemConfig()->variant; }  // of the level's jump lines
    RollCarpet* carpet() const { return carpet_.get(); }      // none before the level has been dealt
    void join(RollCarpet& carpet);
    void free();  // the carpet lies here no more

    void onHit(const engine::BlockHit& hit) override;
    void onTouch() override;

  protected:
    HitRule hitRule() const override {
        return {.ropesProtect = false,
                .blowTakesAll = false,
                .blowCountsOnce = true,
                .beside = HitRule::Beside::always,
                .pauseAfter = HitRule::all,
                .pauseFor = HitRule::all};
    }

  private:
    Ref<RollCarpet> carpet_;
    Ref<Object> alone_;  // its look without a carpet, as in lists of all obstacles
};

}  // namespace game
