// The base of obstacles that occupy cells of the middle or top layer. The game derives every crate, machine
// and creature of a board from it.
#pragma once

#include "engine/board/ele_base.h"
#include "platform/scene/life_ref.h"

namespace engine {

// One hit on a block: by a match beside it, by a power-up, by a booster.
struct BlockHit {
    LifeRef<Kw_Jewel> jewel;         // the piece whose match or effect causes the hit; may be none
    bool neighborHit = false;        // from a match beside the block
    int powerup = 0;                 // power-up kind of the hit
    bool DirectDestruction = false;  // regardless of lives
    int column = 0, row = 0;         // the cell that was hit, for blocks of several
    bool effectHit = false;
    int mortalStrikeIndex = -1;      // number of the killing blow
    bool delaySetBlcokNull = false;  // clear the block's cell later
    int effHitIndex = -1;            // number of the area effect, so that one effect hits a block once
};

class Block : public EleBase {
    COMPONENT(Block, EleBase)
  public:
    int HitLives = 1;
    GameEnum::itemType itemType{};
    int column = 0, row = 0;       // its anchor cell
    int HitPoints = 0;             // a second counter for kinds that show stages of damage
    bool inView_mulDiaply = true;  // its cell lies on the screen that is shown
    bool isDelaySetBlockNull = false;

    virtual void OnHit(const BlockHit& hit) = 0;
    virtual void SetLocation(int _column, int _row) = 0;
    virtual void AddCirrus(Block* cirrus, int lev) = 0;  // a vine grows onto it

    virtual void OnTouch();
    KwVector2Int GetCurPos() const override { return {column, row}; }
    void SetStateData(const SavedState& state) override;
    SavedState GetStateData() const override;
    virtual std::vector<N_ItemConfig::FootprintCell> GetOccupiedGird(const N_ItemConfig&) const { return {}; }
    virtual void OnItemGetBlock(const N_ItemConfig&, GameEnum::itemType, int /*dynamicValue*/ = -1) {}
    virtual void GetEleTargetNumAndType(int& /*targetNum*/, GameEnum::TargetType& /*targetType*/) const {}
    virtual bool IsMultiGridEle() const { return false; }
    virtual bool CanBeReset() const { return true; }
    // Keeps a level of several screens on the present one while it is in view.
    virtual bool IsBlockScreenSwitch() const { return false; }

    bool CanBeDestroy() const;
    bool inView() const;
};

}  // namespace engine
