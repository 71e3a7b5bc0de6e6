// How many items of each kind the level has had, has on the board and has in the air. Spawners and obstacles
// keep to their limits by it, and the save of a running level stores it.
#pragma once

#include <array>
#include <unordered_map>
#include <vector>

#include "engine/core/game_enum.h"
#include "platform/scene/handle.h"

namespace engine {

using platform::Ref;

class Kw_Jewel;

class ItemStatistics {
  public:
    using Counts = std::unordered_map<int, int>;  // by GetKey

    // `value` is the power-up of a jewel, 10 for a bubble of changing colours; other kinds count as one.
    static int GetKey(GameEnum::itemType t, int value);

    static int GetCountInMap(GameEnum::itemType t, int value) { return dataInMap[mapIndex(t, value)]; }
    static int GetCountInGame(GameEnum::itemType t, int value) { return count(DataInGame, t, value); }
    static int GetCountInCache(GameEnum::itemType t, int value) { return count(dataInCache, t, value); }
    static void ChangeMapCount(GameEnum::itemType t, int delta, int value) {
        dataInMap[mapIndex(t, value)] += delta;
    }
    static void ChangeGameCount(GameEnum::itemType t, int delta, int value) {
        change(DataInGame, t, delta, value);
    }
    static void ChangeCacheCount(GameEnum::itemType t, int delta, int value) {
        change(dataInCache, t, delta, value);
    }

    static void SetMapData();  // counts the board again
    // Plain pieces free to move, at that time.
    static void Clear();  // a new level

    // The pieces with a line, a bomb, a missile or a wind mill.
    static bool IsSpecialJewel(const Kw_Jewel& jewel);
    static void AddSpecialItemToList(Kw_Jewel& jewel);
    static void RemoveSpecialItemFromList(Kw_Jewel& jewel);
    static void ClearSpecialItem();
    static const std::vector<Ref<Kw_Jewel>>& specialItems(GameEnum::powerUpType kind) {
        return special[size_t(kind)];
    }

    static inline Counts DataInGame;

  private:
    static int count(const Counts& counts, GameEnum::itemType t, int value);
    static void change(Counts& counts, GameEnum::itemType t, int delta, int value);
    // The board is counted anew in every frame, therefore into an array.
    static size_t mapIndex(GameEnum::itemType t, int value) {
        const int key = GetKey(t, value);
        return size_t(key < 100 ? key : 100 + key / 100);
    }

    static inline std::array<int, 300> dataInMap{};
    static inline Counts dataInCache;
    static inline std::array<std::vector<Ref<Kw_Jewel>>, 16> special;  // by powerUpType
};

}  // namespace engine
