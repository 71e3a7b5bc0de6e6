// How many items of each kind the level has had, has on the board and has in the air. Spawners and obstacles
// keep to their limits by it, and the save of a running level stores it.
#pragma once

#include <array>
#include <unordered_map>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/power_up_type.h"
#include "platform/scene/handle.h"

namespace engine {

using platform::Ref;

class Jewel;

class ItemStatistics {
  public:
    using Counts = std::unordered_map<int, int>;  // by keyOf

    // `value` is the power-up of a jewel, 10 for a bubble of changing colours; other kinds count as one.
    static int keyOf(GameEnum::ItemType t, int value);

    static int countInMap(GameEnum::ItemType t, int value) { return dataInMap[mapIndex(t, value)]; }
    static int countInGame(GameEnum::ItemType t, int value) { return count(dataInGame, t, value); }
    static int countInCache(GameEnum::ItemType t, int value) { return count(dataInCache, t, value); }
    static void changeCountInMap(GameEnum::ItemType t, int delta, int value) {
        dataInMap[mapIndex(t, value)] += delta;
    }
    static void changeCountInGame(GameEnum::ItemType t, int delta, int value) {
        change(dataInGame, t, delta, value);
    }
    static void changeCountInAir(GameEnum::ItemType t, int delta, int value) {
        change(dataInCache, t, delta, value);
    }

    static void countBoard();  // counts the board again
    static void clear();  // a new level

    // The pieces with a power-up that can be tapped.
    static void addPowerUp(Jewel& jewel);
    static void removePowerUp(Jewel& jewel);
    static void clearPowerUps();
    static const std::vector<Ref<Jewel>>& specialItems(GameEnum::PowerUpType kind) {
        return special[size_t(kind)];
    }

    static inline Counts dataInGame;

  private:
    static int count(const Counts& counts, GameEnum::ItemType t, int value);
    static void change(Counts& counts, GameEnum::ItemType t, int delta, int value);
    // The board is counted anew in every frame, therefore into an array.
    static size_t mapIndex(GameEnum::ItemType t, int value) {
        const int key = keyOf(t, value);
        return size_t(key < 100 ? key : 100 + key / 100);
    }

    static inline std::array<int, 300> dataInMap{};
    static inline Counts dataInCache;
    static inline ByPowerUp<std::vector<Ref<Jewel>>> special;
};

}  // namespace engine
