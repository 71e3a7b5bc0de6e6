#include "game/element_rules/elements.h"

#include "engine/board/block.h"
#include "engine/board/laid_element.h"
#include "engine/pieces/jewel.h"

namespace game {

void Elements::clear() { elements_.clear(); }

Elements::List& Elements::of(engine::GameEnum::ItemType t) {
    if (elements_.size() <= size_t(t)) elements_.resize(size_t(t) + 1);
    return elements_[size_t(t)];
}

void Elements::add(engine::GameEnum::ItemType t, engine::Element& b) {
    List& known = of(t);
    std::erase_if(known, [&](const Ref<engine::Element>& one) { return !one || one.get() == &b; });
    known.push_back(&b);
}

bool Elements::lives(const engine::Element& element) {
    if (!element.object().activeInTree() || element.object().isDestroying()) return false;
    if (const auto* block = dynamic_cast<const engine::Block*>(&element)) return block->livesLeft > 0;
    if (const auto* laid = dynamic_cast<const engine::LaidElement*>(&element)) return !laid->isGone();
    const auto* piece = dynamic_cast<const engine::Jewel*>(&element);
    return !piece || !piece->claims.clearing;
}

}  // namespace game
