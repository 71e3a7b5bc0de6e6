#include "game/obstacles/ele_chain.h"

#include "platform/scene/world.h"

namespace game {

DESCRIBE(EleChain) {}

void EleChain::OnHit(const engine::BlockHit& hit) {
    if (hit.effectHit || hit.mortalStrikeIndex != -1) EleCrate::OnHit(hit);
}

void EleChain::OnTouch() {
    EleCrate::OnTouch();
    if (animator) animator->setTrigger("OnTouch" + std::to_string(HitLives));
}

// Its cell is free already; what is seen of it falls off.
void EleChain::Remove(int) {
    constexpr float fallTime = 0.4f;
    if (animator) {
        animator->setInt("lev", 0);
        animator->setTrigger("behit");
    }
    destroy(&object(), fallTime);
}

}  // namespace game
