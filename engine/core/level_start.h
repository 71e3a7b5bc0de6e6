// What is chosen for a level before it begins. `LevelStart::choose` says which one, and fills
// `LevelStart::chosen` with all that goes with it; the window before a level adds boosters. The level takes
// it over, and one that is gone on with keeps what it began with. Whoever asks which level it is, on the map
// as well as in a level, asks `LevelStart::present()`.
#pragma once

#include <array>
#include <optional>

#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"

namespace engine {

struct LevelStart {
    int number = 1;
    GameEnum::LevelCategory kind{};
    bool isMiniGame = false;  // a small game is played above its board; this time
    int hardLevel = 0;        // its number, when it belongs to a road of hard levels

    // Boosters, 1 for chosen, which the level places on its board. The bomb stays chosen as long as the level
    // lasts.
    int line = 0, bomb = 0, colorBomb = 0;
    struct Booster {
        GameEnum::GoodsType good;
        int LevelStart::*chosen;
    };
    static const std::array<Booster, 3> boosters;
    std::array<bool, 3> areFree{};                // this time
    std::optional<GameEnum::GoodsType> forVideo;  // another one
    bool bombForVideo = false;                    // which was a bomb
    bool arePlaced = false;                       // all of them

    // What live events collect in it.
    bool collectsTwice = false;
    bool collectsJewels = false, collectsPowerUps = false;
    static inline PieceColor collectedColor = PieceColor::red;  // of the pieces, today

    // What each new missile brings the live event that collects them. With a bomb it brings twice as much.
    int missileGain() const { return (collectsTwice ? 2 : 1) * (bombForVideo || bomb == 1 ? 2 : 1); }
    bool hasTutorial() const;
    LevelStart withoutBoosters() const;

    // This level is played next. The game adds what belongs to it (BoardHooks::completeStart).
    static void choose(int number, GameEnum::LevelCategory kind = {});
    static void chooseAgain() { choose(chosen.number, chosen.kind); }  // for another try, or after a while

    static LevelStart chosen;                          // for the next level
    static inline const LevelStart* played = nullptr;  // of the running one, which sets it
    // That of the running level. On the map the one that is chosen, or was played last.
    static const LevelStart& present() { return played ? *played : chosen; }
    // For the level that begins. Boosters are for one level, everything else stays.
    static LevelStart take();
};

inline LevelStart LevelStart::chosen;

inline LevelStart LevelStart::withoutBoosters() const {
    return {.number = number,
            .kind = kind,
            .hardLevel = hardLevel,
            .collectsTwice = collectsTwice,
            .collectsJewels = collectsJewels,
            .collectsPowerUps = collectsPowerUps};
}

inline LevelStart LevelStart::take() {
    LevelStart start = chosen;
    chosen = start.withoutBoosters();
    return start;
}

}  // namespace engine
