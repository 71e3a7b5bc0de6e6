// One end of a teleporter. Pieces fall into the entrance and go on from the exit, which does all the work: it
// looks at the piece in its entrance and takes it over as soon as there is room. Ends in line with nothing
// but holes between them don't show; pieces simply fall across the gap. Level data makes and pairs them.
#pragma once

#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/life_ref.h"

namespace engine {

class Jewel;

class Teleporter : public Component {
    COMPONENT(Teleporter, Component)
  public:
    // From the template.
    bool isDown = true;  // pieces fall into this end; false for exits
    Ref<ClipPlayer> teleportEffect;
    Ref<Object> idleEffect, idleMask;

    // From the level.
    int code = -1;  // the same for both ends
    int column = 0, row = 0;
    bool entrance = false;
    GameEnum::Direction4 dir{};  // of the gravity in its cell

    // Of an exit: its entrance.
    Teleporter* target() const { return target_.get(); }
    void setTarget(Teleporter* entrance);
    void hide();

    bool hasJewelComing() const;  // a piece in the entrance could come through
    bool canTeleport() const;     // and nothing hinders it
    bool isPassed() const;        // a piece falls across the gap and needs the exit's cell
    void onUpdate() override;

  private:
    bool works() const;
    Jewel* waitingJewel() const;  // in the cell of an entrance
    bool isStraight() const;
    void findFallCells();
    int freeFallCellCount() const;
    bool isFalling(const LifeRef<Jewel>& jewel) const;
    void dropThroughEntrance(Jewel& jewel);
    void teleportJewel(Jewel& jewel);
    void createFallingCopy(Jewel& jewel);

    Ref<Teleporter> target_;
    bool straight_ = false;
    std::vector<Cell> freeFallCells;         // of a straight exit: its cell and those below
    std::vector<LifeRef<Jewel>> fallJewels;  // falling across the gap
};

}  // namespace engine
