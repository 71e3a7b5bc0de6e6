// What lies among the pieces and falls like them, but can't be swapped: barrels, and the base of everything
// that does more.
#pragma once

#include "engine/pieces/kw_jewel.h"

namespace game {

using namespace platform;

class EleDropBlock : public engine::Kw_Jewel {
    COMPONENT(EleDropBlock, Kw_Jewel)
  public:
    bool AllowNeighborHit = false;  // matches beside it count, not only power-ups

    virtual void OnTouchDropBlock() {}

    void OnHitPointChange(int lives) override;
    bool CanBeSwaped() const override { return false; }
    bool CanBeHitByNeighbor() const override { return AllowNeighborHit; }
    void OnDestroyCallBack() override { burst(); }
    void OnHitCallBack(int lives, const engine::BeHitInfo& info) override;
    std::string GetTargetString() const override { return "DropBlock"; }
    engine::SavedState GetStateData() const override;
    void SetStateData(const engine::SavedState& state) override;

  protected:
    void burst() const;  // its shards

  private:
    std::vector<Picture> HitSprites_;  // by the lives left
    Ref<SpriteRenderer> spriteRenderer_;
    std::string hitEffName_;  // key of the shards
    std::string HitSound_;
};

}  // namespace game
