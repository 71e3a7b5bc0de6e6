// The base of what lies under the pieces: ice, lawn, tiles.
#pragma once

#include "engine/board/ele_base.h"

namespace engine {

class UnderGroundEle : public EleBase {
    COMPONENT(UnderGroundEle, EleBase)
  public:
    GameEnum::itemType itemType{};
    int column = 0, row = 0;
    bool inView = true;
    int HitLives = 1;

    virtual void OnItemCreate(const N_ItemConfig&, GameEnum::itemType, int /*dynamicValue*/ = -1) {}
    virtual void OnHit(Kw_Jewel* /*jewel*/, int /*powerup*/) {}
    virtual void GetEleTargetNumAndType(int& /*targetNum*/, GameEnum::TargetType& /*targetType*/) const {}
    KwVector2Int GetCurPos() const override { return {column, row}; }
};

}  // namespace engine
