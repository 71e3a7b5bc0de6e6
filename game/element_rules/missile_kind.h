// How missiles see a kind of element: how soon they want it, and how many hits it still takes. Each family
// says it in a static object beside its own code; missiles leave elements alone that have none.
//
//   static const MissileKind boxes({ItemType::moleBox}, livesOf);
#pragma once

#include <initializer_list>

#include "engine/board/element.h"
#include "engine/core/piece_color.h"

namespace game {

// The first of these that has anything is aimed at.
enum class MissileTier {
    machines,  // ready to go off
    lastHits,  // of what stands in several cells or belongs together
    walkers,
    obstacles,   // with pieces of the level's colours
    collectors,  // what walls and guns want
    ground,      // with what fruit falls onto
    others,      // rather than plain pieces
    pieces,
    powerUps,
    count
};

class MissileKind {
  public:
    using Hits = int (*)(const engine::Element& element);  // that it can take now
    using Color = engine::PieceColor (*)(const engine::Element& element);
    using Test = bool (*)(const engine::Element& element);

    // What makes pieces of some colour is a target while the level wants those and none lies open. One whose
    // next hit ends more than itself, as that of the last in a group, is wanted sooner: it rises.
    MissileKind(std::initializer_list<engine::GameEnum::ItemType> types, Hits hits,
                MissileTier tier = MissileTier::obstacles, Color makes = nullptr, Test endsMore = nullptr,
                MissileTier risesTo = MissileTier::lastHits);

    const Hits hits;
    const MissileTier tier;
    const Color makes;
    const Test endsMore;
    const MissileTier risesTo;

    static const MissileKind* of(engine::GameEnum::ItemType type);  // or none
};

int livesOf(const engine::Element& block);  // of a Block, with what grows around it

}  // namespace game
