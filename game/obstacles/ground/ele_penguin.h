// A penguin under the ice. As soon as its cells are free of ice and of ice carvings, it wakes up and flies to
// its target.
#pragma once

#include "engine/board/laid_ele.h"
#include "platform/scene/object.h"

namespace game {

using namespace platform;

class ElePenguin : public engine::LaidEle {
    COMPONENT(ElePenguin, LaidEle)
  public:
    void Init(int c, int r, std::shared_ptr<engine::N_ItemConfig> pItemConfig) override;
    engine::KwVector2Int GetCurPos() const override { return cell_; }  // its lower left one
    bool IsGone() const override { return collected_; }

    bool Covers(engine::KwVector2Int cell) const;
    void CollectCheck();
    void ShowUnderIce();  // or hides it, as long as a carving stands over it

  private:
    enum class Above { nothing, ice, carving };
    Above above() const;
    Sequence wake();

    engine::KwVector2Int cell_;
    bool collected_ = false;
    Ref<Object> penguinPic_, penguinGroundPic_;  // awake, and frozen
};

}  // namespace game
