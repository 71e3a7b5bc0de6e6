// The goal at the end of a walker's line: a snail's house, a squirrel's hoard. Who arrives there is welcomed
// and counts for the level's target; then both are gone, and pieces have their cells.
#pragma once

#include "engine/board/block.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

class Walker;

class LineEnd : public engine::Block {
    COMPONENT(LineEnd, Block)
  public:
    void onMade(const engine::ItemConfig& config, engine::GameEnum::ItemType type, int startValue) override;
    void onHit(const engine::BlockHit&) override {}
    void addVine(engine::Block*, int) override {}
    void setLocation(int column, int row) override { this->column = column, this->row = row; }
    bool canBeShuffled() const override { return false; }

    void complete(Walker& walker);

    // Of those that come in several forms: that of a line, and again from the first.
    static const Picture* ofLine(const std::vector<Picture>& pictures, int number);

  private:
    Sequence welcome(Ref<Walker> walker);

    std::string obstacleName_;  // of its target
    Sound sound_;
    float completeTime_ = 0.5f;  // from the arrival until it counts
    Ref<Object> flyer_;          // flies to the top bar; none: a picture of the target
    Ref<SpriteRenderer> picture_;
    std::vector<Picture> pictures_;  // by the item's Lev
    std::vector<Picture> walkers_;   // those who come here, as they fly to the top bar; none: as the target
};

}  // namespace game
