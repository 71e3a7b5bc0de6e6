// A curtain over a rectangle of cells, as large as the level wants it. Each hit folds it by one line of cells
// towards the rail that it hangs on, and frees those; once all are free it counts for its target.
#pragma once

#include "engine/board/curtain_base.h"
#include "platform/motion/easing.h"
#include "platform/scene/object.h"

namespace game {

class RetractableCurtain : public engine::CurtainBase {
    COMPONENT(RetractableCurtain, CurtainBase)
  public:
    enum class Direction { left, right, up, down };  // where the rail is; the item's Lev

    void init(int c, int r, std::shared_ptr<engine::ItemConfig> config) override;
    void onHit() override;
    bool isGone() const override { return hitCount_ >= curtainSize(); }
    engine::Cell currentCell() const override { return cell_; }
    engine::SavedState stateData() const override { return {{"hitCount", hitCount_}}; }
    void onUpdate() override;

    int linesLeft() const { return curtainSize() - hitCount_; }
    engine::Cell cellToAimAt() const;  // in the middle of the line that the next hit frees

    Ref<Object> curtain;               // the cloth of one line, which is copied for each
    Ref<Object> hem;                   // instead of it, at the open edge
    Ref<Object> sideCurtain, sideHem;  // both of one that opens to the side
    Ref<Object> top;                   // the rail
    float hitCooldown = 0.2f;

  private:
    // Lines count from the open edge to the rail.
    engine::Cell size() const;
    engine::Cell towards() const;  // the rail, by one cell
    bool isHorizontal() const { return towards().x != 0; }
    int curtainSize() const { return isHorizontal() ? size().x : size().y; }
    int breadth() const { return isHorizontal() ? size().y : size().x; }
    Vec2 middleOf(int line) const;  // among the children
    void setCovered(int line, bool covered);
    void hang();
    void slide(Vec2 beyond, Ease ease);
    Sequence fold();

    engine::Cell cell_{-1, -1};  // the lowest one on the left
    Direction direction_ = Direction::left;
    int hitCount_ = 0;  // lines that are free
    int folded_ = 0;    // and that are seen to be
    float cooldown_ = 0;
    enum { still, folding, bouncing } motion_ = still;
    std::vector<Ref<Object>> lines_;  // those that still hang
};

}  // namespace game
