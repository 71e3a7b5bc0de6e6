// The pages of the map and the pictures behind their levels (game/BackgroundDB.tsv). Page p, from 1, holds
// the levels above LevelMapMaxList[p - 1] up to LevelMapMaxList[p].
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class TableFile;
}

namespace game {

struct BackgroundInfo {
    int StartLevId, EndLevId;
    int BackgroundIndex;       // from 1
    std::string LevelMapName;  // the page's scene
};

class BackgroundConfMan {
  public:
    void Load(const engine::TableFile& file);

    int GetBackgroundIndex(int lev) const;  // 1 for a level of no page
    // Where the play scene finds its background: the same for all levels.
    std::string_view GetBackground(int) const { return "Chapter1/game_1"; }

    // The highest level of the game; 0 when the table can't be read. Then the last known one must stay, or
    // the player's progress would be cut to nothing.
    int maxLevel = 0;
    std::vector<int> LevelMapMaxList{0};
    std::vector<std::string> LevelMapNameList{""};

  private:
    std::vector<BackgroundInfo> _infoList;
};

}  // namespace game
