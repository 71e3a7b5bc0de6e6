// What colour bombs and dyes share: two that meet gather force and then reach the whole board.
#pragma once

#include <string_view>

#include "engine/pieces/jewel.h"

namespace engine {

constexpr float breakTime = 0.2f;  // between its last target and its own end

// A gentle shake while the two gather force, then a strong one; or the other way round.
void shakeScreen(bool growing, float longer);

// The two pieces gather force, side by side or one above the other.
Object* showPairPreview(Jewel& first, Jewel& partner, std::string_view key, std::string_view clip,
                        std::string_view uprightClip);

// Meanwhile all others tremble where they are, and no match takes them.
void holdOthers();

// The whole board is hit, ring by ring outwards from the target.
Sequence hitWholeBoard(Jewel& first, LifeRef<Jewel> target, bool spreadsLeaves);

}  // namespace engine
