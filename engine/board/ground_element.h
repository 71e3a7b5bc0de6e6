// The base of what lies in the ground of a cell, under its piece: ice, lawn, sewage. A cell has one of them
// at most; Board finds it there, and so do the hits on the cell.
#pragma once

#include "engine/board/laid_element.h"

namespace engine {

class GroundElement : public LaidElement {
    COMPONENT(GroundElement, LaidElement)
  public:
    GameEnum::ItemType itemType{};
    int column = 0, row = 0;
    bool inView = true;
    int livesLeft = 1;

    void init(int c, int r, std::shared_ptr<ItemConfig> config) override;
    bool isGone() const override { return livesLeft < 1; }
    virtual void onHit() {}
    virtual void targetAndCount(int& /*targetNum*/, GameEnum::TargetType& /*targetType*/) const {}
    Cell currentCell() const override { return {column, row}; }

  protected:
    void leaveGround();  // for good
};

}  // namespace engine
