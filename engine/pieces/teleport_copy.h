// Moves the copy that a teleported piece leaves behind: it slips into the entrance, one cell further down, as
// fast as the real piece comes out of the exit, and is gone.
#pragma once

#include <optional>

#include "engine/core/cell.h"
#include "platform/scene/life_ref.h"

namespace engine {

class Jewel;

class TeleportCopy : public Component {
    COMPONENT(TeleportCopy, Component)
  public:
    // `copy` is the piece component of this object.
    void create(Jewel& jewel, Jewel& copy);
    void advanceToNextCell();
    void setVelocity(float velocity);
    void onUpdate() override;
    void onDestroy() override;

  private:
    Cell cell_;
    std::optional<Cell> destination_;
    float velocity_ = 0;
    LifeRef<Jewel> jewel_, copy_;
};

}  // namespace engine
