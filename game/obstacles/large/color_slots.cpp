#include "game/obstacles/large/color_slots.h"

#include <algorithm>

#include "engine/pieces/jewel.h"

namespace game {

using engine::PieceColor;

void ColorSlots::fill(std::span<const PieceColor> colors) {
    all.clear();
    for (PieceColor color : colors) all.push_back({color, color == PieceColor::none});
}

int ColorSlots::left() const { return int(std::ranges::count(all, false, &ColorSlot::done)); }

std::vector<PieceColor> ColorSlots::colorsLeft() const {
    std::vector<PieceColor> colors;
    for (const ColorSlot& slot : all)
        if (!slot.done) colors.push_back(slot.color);
    return colors;
}

std::optional<size_t> ColorSlots::first() const {
    for (size_t i = 0; i < all.size(); ++i)
        if (!all[i].done) return i;
    return {};
}

std::optional<size_t> ColorSlots::match(const engine::BlockHit& hit) {
    constexpr float pause = 0.2f;
    const engine::Jewel* piece = hit.jewel.get();
    if (!piece) return {};
    const PieceColor color = engine::plainOr(piece->color, engine::PieceColor::blue);
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i].done || all[i].color != color) continue;
        float& left = pauses_[size_t(color)];
        if (hit.neighborHit && left > 0) return {};
        left = pause;
        return i;
    }
    return {};
}

void ColorSlots::pass(float seconds) {
    for (float& pause : pauses_) pause -= seconds;
}

void ColorSlots::write(engine::SavedState& state, Name name) const {
    for (size_t i = 0; i < all.size(); ++i) state.set(name(i), all[i].done);
}

void ColorSlots::read(const engine::SavedState& state, Name name) {
    for (size_t i = 0; i < all.size(); ++i) all[i].done |= state.getInt(name(i), all[i].done) != 0;
}

}  // namespace game
