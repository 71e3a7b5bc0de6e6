// The pages of the map (game/BackgroundDB.tsv). Page p, from 1, holds the levels above lastLevels[p - 1]
// up to lastLevels[p].
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class TableFile;
}

namespace game {

class BackgroundTable {
  public:
    void load(const engine::TableFile& file);
    void endAt(int level);  // the last that there is: the table also has pages that wait for their levels

    // Where the play scene finds its background: the same for all levels.
    std::string_view backgroundOf(int) const { return "Chapter1/game_1"; }

    // The highest level of the game; 0 when the table can't be read. Then the last known one must stay, or
    // the player's progress would be cut to nothing.
    int maxLevel = 0;
    std::vector<int> lastLevels{0};
    std::vector<std::string> sceneNames{""};
};

}  // namespace game
