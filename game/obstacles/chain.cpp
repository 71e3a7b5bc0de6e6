#include "game/obstacles/chain.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(Chain) {}

void Chain::onHit(const engine::BlockHit& hit) {
    if (hit.byEffect || hit.blowIndex != -1) Crate::onHit(hit);
}

void Chain::onTouch() {
    Crate::onTouch();
    if (animator) animator->setTrigger("OnTouch" + std::to_string(livesLeft));
}

// Its cell is free already; what is seen of it falls off.
void Chain::remove(int) {
    constexpr float fallTime = 0.4f;
    if (animator) {
        animator->setInt("lev", 0);
        animator->setTrigger("behit");
    }
    destroy(&object(), fallTime);
}

}  // namespace game
