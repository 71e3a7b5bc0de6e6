// The base of obstacles that occupy cells of the middle or top layer. The game derives every crate, machine
// and creature of a board from it.
#pragma once

#include "engine/board/element.h"
#include "platform/scene/life_ref.h"

namespace engine {

// One hit on a block: by a match beside it, by a power-up, by a booster.
struct BlockHit {
    LifeRef<Jewel> jewel;             // the piece whose match or effect causes the hit; may be none
    bool neighborHit = false;         // from a match beside the block
    GameEnum::PowerUpType powerUp{};  // that causes it
    bool destroysAtOnce = false;      // regardless of lives
    int column = 0, row = 0;          // the cell that was hit, for blocks of several
    bool byEffect = false;
    int blowIndex = -1;            // number of the killing blow
    bool leavesCellLater = false;  // clear the block's cell later
    int effectIndex = -1;          // number of the area effect, so that one effect hits a block once
};

class Block : public Element {
    COMPONENT(Block, Element)
  public:
    int livesLeft = 1;
    GameEnum::ItemType itemType{};
    int column = 0, row = 0;        // its anchor cell
    int hitPoints = 0;              // a second counter for kinds that show stages of damage
    bool inViewOfTallLevel = true;  // its cell lies on the screen that is shown
    bool leavesCellLater = false;

    virtual void onHit(const BlockHit& hit) = 0;
    virtual void setLocation(int column, int row) = 0;
    virtual void addVine(Block* vine, int level) = 0;  // a vine grows onto it

    virtual void onTouch();
    Cell currentCell() const override { return {column, row}; }
    void readState(const SavedState& state) override;
    SavedState stateData() const override;
    virtual std::vector<ItemConfig::FootprintCell> footprintOf(const ItemConfig&) const;
    virtual void onMade(const ItemConfig&, GameEnum::ItemType, int /*record*/ = -1) {}
    virtual void targetAndCount(int& /*targetNum*/, GameEnum::TargetType& /*targetType*/) const {}
    virtual bool coversManyCells() const { return false; }
    virtual bool canBeShuffled() const { return true; }
    // Keeps a level of several screens on the present one while it is in view.
    virtual bool holdsScreen() const { return false; }

    bool canBeDestroyed() const;
    bool inView() const;
};

}  // namespace engine
