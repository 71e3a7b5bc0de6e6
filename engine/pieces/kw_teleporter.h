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

using namespace platform;

class Kw_Jewel;

class Kw_Teleporter : public Component {
    COMPONENT(Kw_Teleporter, Component)
  public:
    // From the template.
    bool IsDown = true;  // pieces fall into this end; false for exits
    Ref<ClipPlayer> teleport_Effect;
    Ref<Object> Idle_Effect, Idle_Mask;

    // From the level.
    int Code = -1;  // the same for both ends
    int Column = 0, Row = 0;
    bool entrance = false;
    GameEnum::eleDir dir{};  // of the gravity in its cell

    // Of an exit: its entrance.
    Kw_Teleporter* target() const { return target_.get(); }
    void setTarget(Kw_Teleporter* entrance);
    void Hide();

    bool IsTargetHaveVisibleJewel() const;  // a piece in the entrance could come through
    bool CanTeleport() const;               // and nothing hinders it
    bool isPassed() const;                  // a piece falls across the gap and needs the exit's cell
    void onUpdate() override;

  private:
    bool works() const;
    Kw_Jewel* GetJewel() const;  // in the cell of an entrance
    bool IsTeleporterDirStraight() const;
    void CheckFreeFallPos();
    int FreeFallPosNum() const;
    bool isFalling(const LifeRef<Kw_Jewel>& jewel) const;
    void FreeFallJewelThroughEntrance(Kw_Jewel& jewel);
    void TeleportJewel(Kw_Jewel& jewel);
    void CreateDropJewel(Kw_Jewel& jewel);

    Ref<Kw_Teleporter> target_;
    bool isDirStraight_ = false;
    std::vector<KwVector2Int> FreeFallPos;      // of a straight exit: its cell and those below
    std::vector<LifeRef<Kw_Jewel>> FallJewels;  // falling across the gap
};

}  // namespace engine
