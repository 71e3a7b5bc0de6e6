#include "game/element_rules/ele_manager.h"

#include "engine/board/block.h"
#include "engine/board/laid_ele.h"
#include "engine/pieces/kw_jewel.h"

namespace game {

void EleManager::Add(engine::GameEnum::itemType t, engine::EleBase& b) {
    auto& known = elements_[t];
    std::erase_if(known, [&](const Ref<engine::EleBase>& one) { return !one || one.get() == &b; });
    known.push_back(&b);
}

bool EleManager::lives(const engine::EleBase& element) {
    if (!element.object().activeInTree() || element.object().isDestroying()) return false;
    if (const auto* block = dynamic_cast<const engine::Block*>(&element)) return block->HitLives > 0;
    if (const auto* laid = dynamic_cast<const engine::LaidEle*>(&element)) return !laid->IsGone();
    const auto* piece = dynamic_cast<const engine::Kw_Jewel*>(&element);
    return !piece || !piece->IsDestroyed;
}

}  // namespace game
