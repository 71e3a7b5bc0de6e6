// Bosses walk about on the board until their life is spent (boss.cpp).
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace game {

// To whoever covers that cell.
void hitBossAt(engine::Cell cell, engine::GameEnum::PowerUpType powerUp);

}  // namespace game
