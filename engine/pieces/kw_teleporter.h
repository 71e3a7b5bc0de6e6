// One end of a teleporter: pieces that fall into the entrance come out of the exit and go on falling there.
// The exit does the work; the entrance only stands where it is. Two ends in one line with nothing but holes
// between them are not shown: pieces just fall across the gap.
#pragma once

#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/drawing/sprite_renderer.h"

namespace engine {

using namespace platform;

class Kw_Jewel;

class Kw_Teleporter : public Component {
    COMPONENT(Kw_Teleporter, Component)
  public:
    // From the template.
    bool IsDown = true;  // the side that pieces fall into
    std::vector<Ref<Object>> particles;
    Ref<Component> teleport_Effect;  // clip player with "Teleporter_Hit"
    Ref<Object> Idle_Effect, Idle_Mask;

    // From the level.
    int Code = -1;  // entrance and exits with the same number belong together
    int Column = 0, Row = 0;
    GameEnum::eleDir dir{};  // gravity in its cell
    bool entrance = false;

    Kw_Teleporter* target() const { return target_.get(); }  // of an exit: its entrance
    void setTarget(Kw_Teleporter* entranceEnd);
    bool isDirStraight() const { return isDirStraight_; }
    void Hide();

    Kw_Jewel* GetJewel() const;             // the piece in an entrance
    bool IsTargetHaveVisibleJewel() const;  // the exit's entrance holds a piece that can drop
    bool CanTeleport() const;               // a piece could come out now

  private:
    bool IsTeleporterDirStraight() const;
    void CheckFreeFallPos();

    Ref<Kw_Teleporter> target_;
    KwVector2Int targetPos_;
    bool isDirStraight_ = false;
    std::vector<KwVector2Int> FreeFallPos_;  // of a straight exit: its cell and those that follow
};

}  // namespace engine
