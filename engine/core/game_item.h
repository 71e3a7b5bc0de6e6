// One good that the game hands out or sells: what, how many, for how many minutes. Tables, shops and live
// events build lists of them; VavaraZodadaData::ItemsUpdate credits each.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "platform/base/random.h"

namespace engine {

struct GameItemConf {
    int id = 0;      // a GameEnum::propsType, or a gift pack
    int num = 0;     // a random sum of coins has both its limits here: low * 10000 + high
    int minute = 0;  // of timed goods

    bool operator==(const GameItemConf&) const = default;
    GameEnum::propsType props() const { return GameEnum::propsType(id); }
    bool IsGiftPack() const { return id > 10000; }

    // A random sum of coins becomes a fixed one; any other good stays.
    static GameItemConf CreateRandomCoinItem(const GameItemConf& randomItem,
                                             platform::Random& random = platform::Random::shared());
    // Adds a good to entries of the same good, or else at the end. Counted and timed goods stay apart.
    static void MergeGameItemConf(std::vector<GameItemConf>& gameItemList, const GameItemConf& gameItemInfo,
                                  platform::Random& random = platform::Random::shared());
    static void MergeGameItemConf(std::vector<GameItemConf>& desItemList,
                                  const std::vector<GameItemConf>& resItemList,
                                  platform::Random& random = platform::Random::shared());
};

namespace GameItem {
// Reads "id#num#minute"; num and minute may be missing. A text that is none gives the empty record, which
// every reader of such lists passes over, and one log line.
GameItemConf GetGameItem(std::string_view s);
}  // namespace GameItem

// How a level gets easier after failures.
struct DropDecayInfo {
    int startCount = 0;  // failures of the level before it begins
    int decayValue = 0;  // points for each application
    int maxPerDay = 0;   // applications
    int step = 0;        // failures from one application to the next
};

}  // namespace engine
