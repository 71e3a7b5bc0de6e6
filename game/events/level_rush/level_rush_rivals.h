// The computer's players in a level rush: who they are, and how they race. Plain functions over plain data;
// LevelRushData keeps them and tells them of each level.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/random.h"

namespace game {

struct LevelRushScore {
    int number = 0, score = 0;
    std::string name;
    int headIconID = 0, headFrameID = 0;  // goods
    int lastLevelScore = 0;               // what it got last

    bool operator==(const LevelRushScore&) const = default;
};

namespace LevelRushRivals {

using Rivals = std::vector<LevelRushScore>;

// What a level brings, in the middle of all from the event's first one on (./play --test-levels 60-).
constexpr int usualLevel = 4'500;

Rivals draw(int playersHead, platform::Random& random);

// Each of them may get points, more or less as many as the player's level has brought.
struct Step {
    std::optional<int> score;  // of that level; none while the player is away
    float hindrance = 0;       // taken from their chances
    int playerScore = 0, levelsWon = 0;
};
void advance(Rivals& rivals, const Step& step, platform::Random& random);

// As they are stored; what can't be read is left out.
std::string textOf(const Rivals& rivals);
Rivals fromText(const std::string& text);

}  // namespace LevelRushRivals

}  // namespace game
