// What lies among the pieces and falls like them: barrels, cabbages, coins, and the base of everything that
// does more. Its template says how it looks, whether the player can swap it, and what it counts for.
#pragma once

#include "engine/pieces/kw_jewel.h"

namespace game {

using namespace platform;

class EleDropBlock : public engine::Kw_Jewel {
    COMPONENT(EleDropBlock, Kw_Jewel)
  public:
    bool AllowNeighborHit = false;  // matches beside it count, not only power-ups
    bool Swappable = false;

    virtual void OnTouchDropBlock() {}

    void OnHitPointChange(int lives) override;
    bool CanBeSwaped() const override { return Swappable; }
    bool CanBeHitByNeighbor() const override { return AllowNeighborHit; }
    void OnDestroyCallBack() override;
    float GetWaitDestoryTime() const override { return dieSecond_; }
    void OnHitCallBack(int lives, const engine::BeHitInfo& info) override;
    std::string GetTargetString() const override { return TargetName_; }
    const std::string& CollectName() const { return CollectName_; }
    engine::SavedState GetStateData() const override;
    void SetStateData(const engine::SavedState& state) override;

  protected:
    void burst() const;  // its shards

  private:
    Sequence count();

    std::vector<Picture> HitSprites_;  // by the lives left
    Ref<SpriteRenderer> spriteRenderer_;
    std::string hitEffName_;  // key of the shards
    std::string HitSound_, CollectSound_;
    std::string TargetName_ = "DropBlock";  // that it counts for like any piece
    std::string CollectName_;               // and its own
    float dieSecond_ = 0;                   // from its last hit until it counts and goes
    std::vector<Ref<Object>> Leaving_;      // its parts that fly to a target themselves (FlyTarget)
};

}  // namespace game
