// A cell under a roll carpet. The carpet itself knows what lies where and rolls up; its first and its last
// cell take the hits for it.
#pragma once

#include "game/obstacles/ele_crate.h"

namespace game {

class RollCarpetHandle;

class EleRollCarpet : public EleCrate {
    COMPONENT(EleRollCarpet, EleCrate)
  public:
    int lineNumber() const { return itemConfig()->externdValue; }  // of the level's jump lines
    RollCarpetHandle* carpet() const { return carpet_.get(); }     // none before the level has been dealt
    void Join(RollCarpetHandle& carpet);
    void Free();  // the carpet lies here no more

    void OnHit(const engine::BlockHit& hit) override;
    void OnTouch() override;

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
    Ref<RollCarpetHandle> carpet_;
    Ref<Object> alone_;  // its look without a carpet, as in lists of all obstacles
};

}  // namespace game
