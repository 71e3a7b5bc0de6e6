// A chest of ten gems, perhaps under a lid, or of as many as its level says. Each hit throws one out, whoever
// hits it and however often, and they fly to the top bar one after the other.
#include "game/obstacles/fly_target.h"
#include "game/obstacles/large/large_obstacle.h"

namespace game {

using engine::BlockHit;
using engine::ItemConfig;
using engine::SavedState;
namespace GameEnum = engine::GameEnum;

class GemBox : public LargeObstacle {
    COMPONENT(GemBox, LargeObstacle)
  public:
    void onMade(const ItemConfig& config, GameEnum::ItemType type, int ownGems = -1) override;
    void onHit(const BlockHit& hit) override;
    void onUpdate() override;
    void readState(const SavedState& state) override;

  protected:
    void letGo(Object& part) override;

  private:
    static constexpr int gems = 10, withLid = gems + 1;
    static constexpr float cellPause = 0.2f;  // in which a match beside the same cell doesn't count again
    static constexpr float gemInterval = 0.1f;

    std::array<float, 4> pauses_{};  // of its cells
    float wait_ = 0;                 // of the next gem, behind those that have left already
};

DESCRIBE(GemBox) {}

void GemBox::onMade(const ItemConfig& config, GameEnum::ItemType type, int ownGems) {
    LargeObstacle::onMade(config, type, ownGems);
    if (ownGems > 0) setLives(std::min(ownGems, withLid));
}

// A plain one may have begun with a lid, too.
void GemBox::readState(const SavedState& state) {
    setLives(std::clamp(state.getInt("HitLives", livesLeft), 1, withLid));
}

// It takes hits out of view too, and one for each cell that an effect reaches.
void GemBox::onHit(const BlockHit& hit) {
    if (livesLeft < 1) return;
    const int cell = std::clamp(hit.column - column, 0, 1) + 2 * std::clamp(hit.row - row, 0, 1);
    if (!hit.byEffect) {
        if (pauses_[size_t(cell)] > 0) return;
        pauses_[size_t(cell)] = cellPause;
    }
    if (livesLeft > gems) pauses_.fill(cellPause);
    takeLife(hit);
}

void GemBox::letGo(Object& part) {
    wait_ += gemInterval;
    if (auto* flight = part.get<FlyTarget>()) flight->delayTime = wait_;
    LargeObstacle::letGo(part);
}

void GemBox::onUpdate() {
    LargeObstacle::onUpdate();
    for (float& pause : pauses_) pause -= frameTime;
    wait_ = std::max(0.0f, wait_ - frameTime);
}

}  // namespace game
