// The base of what lies in the ground of a cell, under its piece: ice, lawn, sewage. A cell has one of them
// at most; KwMapData finds it there, and so do the hits on the cell.
#pragma once

#include "engine/board/laid_ele.h"

namespace engine {

class UnderGroundEle : public LaidEle {
    COMPONENT(UnderGroundEle, LaidEle)
  public:
    GameEnum::itemType itemType{};
    int column = 0, row = 0;
    bool inView = true;
    int HitLives = 1;

    void Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) override;
    bool IsGone() const override { return HitLives < 1; }
    virtual void OnHit(Kw_Jewel* /*jewel*/, int /*powerup*/) {}
    virtual void GetEleTargetNumAndType(int& /*targetNum*/, GameEnum::TargetType& /*targetType*/) const {}
    KwVector2Int GetCurPos() const override { return {column, row}; }

  protected:
    void LeaveGround();  // for good
};

}  // namespace engine
