// What was chosen for a level before it began. The window before a level writes it to `LevelStart::chosen`,
// and the level takes it over.
#pragma once

#include <array>
#include <optional>

#include "engine/core/game_enum.h"

namespace engine {

struct LevelStart {
    // Boosters, 1 for chosen, which the level places on its board; that of two missiles works as long as the
    // level lasts.
    int line = 0, doubleMissile = 0, windmill = 0;
    std::array<bool, 3> areFree{};                // this time
    std::optional<GameEnum::GoodsType> forVideo;  // another one
    bool videoDoubleMissile = false;              // which was that of two missiles
    bool arePlaced = false;                       // all of them

    // What live events collect in it.
    bool collectsTwice = false;
    bool collectsJewels = false, collectsPowerUps = false;

    bool hasDoubleMissile() const { return videoDoubleMissile || doubleMissile == 1; }

    static LevelStart chosen;
    // For the level that begins. Boosters are for one level, events go on with the next.
    static LevelStart take();
};

inline LevelStart LevelStart::chosen;

inline LevelStart LevelStart::take() {
    LevelStart start = chosen;
    chosen = {.collectsTwice = start.collectsTwice,
              .collectsJewels = start.collectsJewels,
              .collectsPowerUps = start.collectsPowerUps};
    return start;
}

}  // namespace engine
