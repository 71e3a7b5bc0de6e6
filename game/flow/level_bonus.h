// What is left over when a level is won: each move, or some seconds, becomes a power-up, and then all of them
// go off, with coins where the level gives any. A part of GameLevelController.
#pragma once

#include <vector>

#include "engine/pieces/jewel.h"

namespace game {

class LevelBonus {
  public:
    explicit LevelBonus(Component& owner) : owner_(owner) {}
    LevelBonus(const LevelBonus&) = delete;

    Sequence play();       // until the last coin has landed
    void skip(int score);  // the player would rather go on, and gets so many points for the moves left
    // Until none is left. One that can't go off doesn't hold the end up.
    Sequence firePowerUps(float pause, int mostShots = 300);

  private:
    SequenceHandle start(Sequence sequence) const { return owner_.start(std::move(sequence)); }

    Sequence movesToPowerUps();
    Sequence timeToBombs();
    Sequence fireworks();
    Sequence lastCascade() const;
    engine::Jewel& makePowerUp(engine::Jewel& piece, engine::GameEnum::PowerUpType kind);
    void owePowerUp(engine::Jewel& piece, int coins);
    Sequence showShootingEffect(LifeRef<engine::Jewel> piece) const;
    Sequence flyGold(Vec3 from, int coins);
    Sequence flyCoin(Vec3 from, Vec3 to, Vec3 bend);

    Component& owner_;                         // its sequences end with it
    int movesSkipped_ = 0;                     // by the player
    int goldOwed_ = 0;                         // coins of power-ups that haven't gone off
    std::vector<SequenceHandle> goldFlights_;  // of coins to the top bar
};

}  // namespace game
