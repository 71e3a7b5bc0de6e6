// One kind of good that the player holds: how many, and for how long its use is free. Both live in the
// player's settings. PlayerGoods has one of each kind; what is granted or used goes through
// Player::changeGoods.
#pragma once

#include "engine/core/time_left.h"
#include "game/config/goods_pictures.h"

namespace game {

class HeldGood {
  public:
    explicit HeldGood(engine::GameEnum::GoodsType type);

    const engine::GameEnum::GoodsType type;
    const GoodsPictures config;  // its pictures

    int count() const;
    void setCount(int count);
    int freeSeconds() const;  // seconds of free use left; 0 for none
    void setFreeSeconds(int seconds);
    int minutesLeft() const { return int(freeSeconds() / 60.0f + 0.5f); }  // minutes, for reports
    // Back to what a new player has.
    void reset();

    // Its names in the settings and in records of the player's data.
    const std::string& countKey() const { return countKey_; }
    const std::string& lastTimeKey() const { return lastTimeKey_; }

  private:
    std::string countKey_, lastTimeKey_;
    engine::TimeLeft freeUse_;
    int atFirst_;  // of a new player, who never has fewer
};

}  // namespace game
