// The piggy bank: each new level that is won puts coins into it, and they are the player's when he has opened
// it for money. Then it is gone until he has come some levels further.
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

// game/GoldenPigCoin.tsv; schemas/GoldenPigCoin.fbs describes the columns.
struct GoldPigCoinTable {
    int coinsEasy = 0, coinsNormal = 0, coinsHard = 0;
    int coinsToBuy = 0, maxCoins = 0;

    static const GoldPigCoinTable& instance();
    int coinsFor(engine::GameEnum::LevelDifficulty difficulty) const;
};

class GoldPigData : public engine::Singleton<GoldPigData> {
  public:
    static constexpr std::string_view product = "goldenpig";

    engine::Stored<int> savings{"golden_pig_coin", 0, {0, 1'000'000}};
    engine::Stored<int> bought{"golden_pig_coin_bought"};            // 1 until the next one comes
    engine::Stored<int> boughtLevel{"golden_pig_coin_boughtlevel"};  // the opened level at that time

    int justGained = 0;          // by the last level; the map has yet to show them
    bool justRightFull = false;  // by the last level; its window has yet to tell

    bool isFull() const { return savings >= GoldPigCoinTable::instance().maxCoins; }
    bool canBuy() const { return savings >= GoldPigCoinTable::instance().coinsToBuy; }
    float share(int coins) const;  // of a full one

    void addCoins(int coins);
    void buyCoin();  // it was paid for: gives what is in it
    void reset();
};

}  // namespace game
