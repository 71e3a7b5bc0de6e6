// A little snake that a large one has thrown out. One hit collects it.
#pragma once

#include "game/obstacles/crate.h"

namespace game {

class LittleSnake : public Crate {
    COMPONENT(LittleSnake, Crate)
  public:
    static Picture picture(int colorIndex);  // 0 green, 1 red, 2 blue

    void setColor(int colorIndex);  // of a new one, which has just landed

    void onHit(const engine::BlockHit& hit) override;
    void addVine(engine::Block*, int) override {}  // nothing grows on it
    std::vector<engine::ItemConfig::FootprintCell> footprintOf(
        const engine::ItemConfig& config) const override {
        return config.footprintCells();
    }
    engine::SavedState stateData() const override;
    void readState(const engine::SavedState& state) override;

  protected:
    HitRule hitRule() const override;

  private:
    void show(int colorIndex);

    int colorIndex_ = 0;
};

}  // namespace game
