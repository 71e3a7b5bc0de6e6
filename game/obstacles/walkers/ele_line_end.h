// The goal at the end of a walker's line: a snail's house, a squirrel's hoard. Who arrives there is welcomed
// and counts for the level's target; then both are gone, and pieces have their cells.
#pragma once

#include "engine/board/block.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class EleWalker;

class EleLineEnd : public engine::Block {
    COMPONENT(EleLineEnd, Block)
  public:
    void OnItemGetBlock(const engine::N_ItemConfig& config, engine::GameEnum::itemType type,
                        int dynamicValue) override;
    void OnHit(const engine::BlockHit&) override {}
    void AddCirrus(engine::Block*, int) override {}
    void SetLocation(int _column, int _row) override { column = _column, row = _row; }
    bool CanBeReset() const override { return false; }

    void Complete(EleWalker& walker);

    // Of those that come in several forms: that of a line, and again from the first.
    static const Picture* ofLine(const std::vector<Picture>& pictures, int number);

  private:
    Sequence welcome(Ref<EleWalker> walker);

    std::string ObstacleName_;  // of its target
    std::string sound_;
    float completeTime_ = 0.5f;  // from the arrival until it counts
    Ref<Object> collectGo_;      // flies to the top bar; none: a picture of the target
    Ref<SpriteRenderer> picture_;
    std::vector<Picture> pictures_;  // by the item's Lev
};

}  // namespace game
