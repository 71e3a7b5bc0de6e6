// Ice in the ground of a cell, of one to three layers. Whatever is cleared above it takes one off, and with
// the last one a penguin may be free.
#pragma once

#include "engine/board/under_ground_ele.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class EleIce : public engine::UnderGroundEle {
    COMPONENT(EleIce, UnderGroundEle)
  public:
    static constexpr int mostLayers = 3;

    void SetLayers(int layers);
    void OnHit(engine::Kw_Jewel* jewel, int powerup) override;
    void GetEleTargetNumAndType(int& targetNum, engine::GameEnum::TargetType& targetType) const override;
    engine::SavedState GetStateData() const override { return {{"HitLives", HitLives}}; }
    void SetStateData(const engine::SavedState& state) override;

  private:
    void melt();

    Ref<SpriteRenderer> MainPic_;
    std::vector<Picture> HitSprites_;  // by the layers
};

}  // namespace game
