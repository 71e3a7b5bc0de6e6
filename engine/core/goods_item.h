// One good that the game hands out or sells: what, how many, for how many minutes. Tables, shops and live
// events build lists of them.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "platform/base/random.h"

namespace engine {

struct GoodsItem {
    int id = 0;       // a GameEnum::GoodsType, or a gift pack
    int count = 0;    // a random sum of coins has both its limits here: low * 10000 + high
    int minutes = 0;  // of timed goods

    bool operator==(const GoodsItem&) const = default;
    GameEnum::GoodsType type() const { return GameEnum::GoodsType(id); }
    bool isGiftPack() const { return id > 10000; }
    bool isRandom() const;  // a random sum of coins

    // A random sum of coins becomes a fixed one; any other good stays.
    static GoodsItem withFixedCoins(const GoodsItem& randomItem,
                                    platform::Random& random = platform::Random::shared());
    // Adds a good to entries of the same good, or else at the end. Counted and timed goods stay apart.
    static void addTo(std::vector<GoodsItem>& goods, const GoodsItem& good,
                      platform::Random& random = platform::Random::shared());
    static void addTo(std::vector<GoodsItem>& goods, const std::vector<GoodsItem>& added,
                      platform::Random& random = platform::Random::shared());
};

}  // namespace engine
