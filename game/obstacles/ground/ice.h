// Ice in the ground of a cell, of one to three layers. Whatever is cleared above it takes one off, and with
// the last one a penguin may be free.
#pragma once

#include "engine/board/ground_element.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

class Ice : public engine::GroundElement {
    COMPONENT(Ice, GroundElement)
  public:
    static constexpr int mostLayers = 3;

    void setLayers(int layers);
    void onHit() override;
    void targetAndCount(int& targetNum, engine::GameEnum::TargetType& targetType) const override;
    engine::SavedState stateData() const override { return {{"HitLives", livesLeft}}; }
    void readState(const engine::SavedState& state) override;

  private:
    void melt();

    Ref<SpriteRenderer> mainPicture_;
    std::vector<Picture> hitSprites_;  // by the layers
};

}  // namespace game
