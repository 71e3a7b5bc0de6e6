#include "engine/level/possible_swaps.h"

#include <gmock/gmock.h>

#include "engine/core/power_up_type.h"
#include "tests/engine/live_board.h"

using namespace engine;

class PossibleSwaps : public LiveBoard {
  protected:
    std::vector<std::string> swaps() {
        std::vector<std::string> texts;
        for (const PossibleSwap& swap : possibleSwaps(liveBoard()))
            texts.push_back(platform::concat(swap.from.x, ",", swap.from.y, " ", swap.to.x, ",", swap.to.y,
                                             " ", swap.use));
        return texts;
    }
};

TEST_F(PossibleSwaps, AreListedOnceWithWhatTheyMake) {
    deal(
        "r r g r r\n"
        "g g r g b\n"
        "y b p y p\n");
    EXPECT_THAT(swaps(), testing::ElementsAre("2,1 2,2 5 red make a colorBomb, 4 green make a line upright",
                                              "3,1 2,1 3 green", "1,2 2,2 3 red", "3,2 2,2 3 red"));
}

TEST_F(PossibleSwaps, TellPairsOfPowerUps) {
    deal(
        "r b\n"
        "b r\n");
    at(0, 0)->setPowerUp(GameEnum::PowerUpType::bomb, true);
    at(1, 0)->setPowerUp(GameEnum::PowerUpType::line, true);
    EXPECT_THAT(swaps(), testing::ElementsAre("0,0 1,0 bomb with line"));
}
