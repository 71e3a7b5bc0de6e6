// The lightning between a colour bomb and a piece that it hits.
#pragma once

#include <vector>

#include "engine/pieces/kw_jewel.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

class Kw_BarEffectOrb2Control : public Component {
    COMPONENT(Kw_BarEffectOrb2Control, Component)
  public:
    LifeRef<Kw_Jewel> TargetJewel;

    // Takes the colour of the target, and reaches for it from now on.
    void setBarColor();
    // Called by the bar's clip: the flash at the target, and a glow on it while the bar is shown.
    void ShowEffect();

    void onLateUpdate() override { reach(); }
    void onDisable() override;

  private:
    void reach();

    Ref<SpriteRenderer> bar_;
    std::vector<Color> colors_;  // by jewelColor
    Ref<Object> OrbShooting_, TargetJewelEffect_;
};

}  // namespace engine
