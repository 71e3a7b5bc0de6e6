// Power-ups that go off as one when they are swapped, each pair in a way of its own.
#pragma once

#include "engine/pieces/jewel.h"

namespace engine {

struct PowerUpPair {
    GameEnum::PowerUpType one, other;  // in any order
    enum Before {
        stay,
        meet,      // the swiped piece moves onto the other one
        exchange,  // they change places
    } before;
    // Runs on the level controller with the swiped piece and the one it was swiped onto.
    Sequence (*combine)(LifeRef<Jewel> jewel, LifeRef<Jewel> target);
};

// None when the two don't combine.
const PowerUpPair* findPowerUpPair(const Jewel& jewel, const Jewel& target);

// Spreading leaves lie under one of the two: what they do spreads them.
bool standOnLeaves(const Jewel& jewel, const Jewel& target);

}  // namespace engine
