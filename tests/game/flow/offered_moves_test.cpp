// Every move that the game offers must be one: hints show it to players, and as long as there is one the
// board isn't dealt anew.
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/level/parts/swaps.h"
#include "tests/game/played_level.h"

using namespace engine;

namespace {

// What can lie side by side: a red one and a green one, if it has a colour.
constexpr struct {
    const char* name;
    int red, green;
} kinds[] = {{"plain", 10, 11},
             {"line", 20, 21},
             {"bomb", 40, 41},
             {"dye", 50, 51},
             {"missile", 60, 61},
             {"paw", 70, 71},
             {"dart", 80, 81},
             {"changing colour", 90, 91},
             {"flying charge", 1000, 1001},
             {"colour bomb", 112, 112},
             {"egg", 128, 128},
             {"lily pad", 103, 103},
             {"barrel", 1900, 1900},
             {"mystery box", 3040, 3040}};

class OfferedMoves : public PlayedLevel {
  protected:
    // Without a move but for one at the top, so that it isn't dealt anew.
    void deal() {
        restart();
        open(
            "r b r r p g\n"
            "y o r g b p\n"
            "b p y o r g\n"
            "r g b p y o\n");
        settle();
        liveBoard().entries.clear();
    }
    Jewel* at(int column) { return liveBoard().jewelAt(column, 0); }
    void put(int item, int column) {
        at(column)->object().setActive(false);
        LevelCell::createItem(item, column, 0, false);
    }
    bool offers(const Match& move) {
        const Jewel *one = move.jewels[0].get(), *other = move.jewels[1].get();
        return move.length > 0 && std::minmax(one, other) == std::minmax<const Jewel*>(at(0), at(1));
    }
    bool isOffered() {
        return offers(*liveBoard().firstMove()) ||
               std::ranges::any_of(liveBoard().possibleMoves(), [&](const Match& m) { return offers(m); });
    }
};

}  // namespace

TEST_F(OfferedMoves, AreTaken) {
    deal();
    for (const auto& one : kinds)
        for (const auto& other : kinds)
            for (const bool line : {false, true}) {
                put(one.red, 0);
                put(other.green, 1);
                put(line ? one.red : 12, 2);
                put(line ? one.red : 13, 3);
                runFrames();
                if (!isOffered()) continue;
                controller().swaps.swap(*at(0), *at(1), false);
                runSeconds(1);
                EXPECT_EQ(liveLevel().run.movesUsed, 1)
                    << one.name << " and " << other.name << (line ? " in a line" : "");
                deal();
            }
}
