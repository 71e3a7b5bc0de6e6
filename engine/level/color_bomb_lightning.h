// The lightning between a colour bomb and a piece that it hits.
#pragma once

#include <vector>

#include "engine/pieces/jewel.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

class ColorBombLightning : public Component {
    COMPONENT(ColorBombLightning, Component)
  public:
    LifeRef<Jewel> targetJewel;

    // Takes the colour of the target, and reaches for it from now on.
    void setBarColor();
    // Called by the bar's clip: the flash at the target, and a glow on it while the bar is shown.
    void showEffect();

    void onLateUpdate() override { reach(); }
    void onDisable() override;

  private:
    void reach();

    Ref<SpriteRenderer> bar_;
    std::vector<Color> colors_;  // by PieceColor
    Ref<Object> shot_, targetGlow_;
};

}  // namespace engine
