// Sewage in the ground of a cell: any hit on the cell cleans it up. Tanks that burst bring more of it.
// Neighbouring cells of it are one picture (GrownArea).
#pragma once

#include "engine/board/ground_element.h"

namespace game {

class Sewage : public engine::GroundElement {
    COMPONENT(Sewage, GroundElement)
  public:
    void init(int c, int r, std::shared_ptr<engine::ItemConfig> config) override;
    void onHit() override;

  private:
    float safeTime_ = 0.1f;  // seconds in which the hit that brought it doesn't clean it up
    double vulnerableAt_ = 0;
};

}  // namespace game
