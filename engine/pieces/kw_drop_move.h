// Moves the copy that a teleported piece leaves behind: it slips into the entrance, one cell further down, as
// fast as the real piece comes out of the exit, and is gone.
#pragma once

#include <optional>

#include "engine/core/cell.h"
#include "platform/scene/life_ref.h"

namespace engine {

using namespace platform;

class Kw_Jewel;

class Kw_DropMove : public Component {
    COMPONENT(Kw_DropMove, Component)
  public:
    // `copy` is the piece component of this object.
    void Create(Kw_Jewel& jewel, Kw_Jewel& copy);
    void AdvanceToNextCell();
    void UpdateVelocity(float velocity);
    void onUpdate() override;
    void onDestroy() override;

  private:
    KwVector2Int cell_;
    std::optional<KwVector2Int> destination_;
    float velocity_ = 0;
    LifeRef<Kw_Jewel> jewel_, copy_;
};

}  // namespace engine
