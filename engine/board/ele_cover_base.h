// The base of covers, which lie over a cell and whatever is in it. The board finds them through KwMapData.
#pragma once

#include "engine/board/laid_ele.h"

namespace engine {

class EleCoverBase : public LaidEle {
    COMPONENT(EleCoverBase, LaidEle)
  public:
    int col = -1, row = -1;
    int HitLives = 1;
    bool IsButterflyAttack = false;  // an effect flies at this cover; its hit clears it

    void Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) override;
    virtual void OnTouch();
    virtual void OnHit(bool is_effect_hit = false);
    virtual void BeDestroy();

    bool IsGone() const override { return HitLives < 1; }
    bool IsBlock() const { return _itemConfig && _itemConfig->isBlock; }
    // Applies the configuration's saved state once.
    void RestoreStateData();
    SavedState GetStateData() const override;
    KwVector2Int GetCurPos() const override { return {col, row}; }
};

}  // namespace engine
