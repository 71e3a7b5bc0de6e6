// A drop of dye on its way to the piece that it colours. The dye makes it, sets where it goes, and destroys
// it.
#pragma once

#include <functional>
#include <string_view>

#include "engine/core/piece_color.h"
#include "platform/scene/component.h"

namespace engine {

class FlyingDye : public Component {
    COMPONENT(FlyingDye, Component)
  public:
    Vec3 targetPosition;
    float speedX = 8;                    // cells a second
    float dyeShootInterval = 0;          // the dye waits this long between two drops
    std::function<void()> moveComplete;  // called once, shortly after it has landed

    void changeColor(PieceColor color);

    void onEnable() override;
    void onStart() override;
    void onFixedUpdate() override;

  private:
    Sequence arrive();

    // To the side at a steady speed; the height rises to its peak at the target, or falls onto it.
    Vec2 speed_;
    float gravity_ = 0;
    float wait_ = 0;  // until it leaves
    float time_ = 0;  // of flight that is left
    bool landed_ = false;
};

}  // namespace engine
