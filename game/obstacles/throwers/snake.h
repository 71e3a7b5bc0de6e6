// A large snake: up to three that lie on one another, each of its own colour and two cells wide. Two hits
// break one of them, from the uppermost down. The first takes its tail, the second the rest: its cells are
// free then, and two little snakes jump out of them. Each part counts for the level's target.
#pragma once

#include "game/obstacles/crate.h"

namespace game {

class Snake : public Crate {
    COMPONENT(Snake, Crate)
  public:
    void onHit(const engine::BlockHit& hit) override;
    void addVine(engine::Block*, int) override {}  // nothing grows on it
    std::vector<engine::ItemConfig::FootprintCell> footprintOf(
        const engine::ItemConfig& config) const override;

  protected:
    HitRule hitRule() const override;
    void setItemConfig(const engine::ItemConfig& config) override;
    void showLives() override;

  private:
    int colorOf(int row) const;
    void show(int parts);
    Sequence breakPart(int partsLeft, SequenceHandle before);
    void freeRow(int row);

    std::vector<Ref<SpriteRenderer>> rows_;  // from the lowest up
    Ref<Object> part_;                       // what flies to the top bar
    SequenceHandle breaking_;
};

}  // namespace game
