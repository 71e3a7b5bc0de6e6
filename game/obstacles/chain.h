// A chain holds the piece of its cell, which still matches with free ones. Matches don't open it: only
// power-ups and boosters do.
#pragma once

#include "game/obstacles/crate.h"

namespace game {

class Chain : public Crate {
    COMPONENT(Chain, Crate)
  public:
    void onHit(const engine::BlockHit& hit) override;
    void onTouch() override;

  protected:
    void remove(int blowIndex) override;
};

}  // namespace game
