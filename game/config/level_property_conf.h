// Scores, moves and difficulty of each level (level_property.txt beside the level files): seven numbers a
// line, divided by tabs. The game reads it from its own files; the level editor reads and writes the one in
// its work folder.
#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "engine/board/level_property_info.h"

namespace game {

class LevelPropertyConfMan {
  public:
    using LevelPropertyInfo = engine::LevelPropertyInfo;
    using Table = std::map<int, LevelPropertyInfo>;  // by level

    void Load(std::string_view filePath, bool isEditor);

    // None when the level has no row and keeps what its file says. Levels in the level test have rows of
    // their own.
    const LevelPropertyInfo* GetInfo(int index) const;

    // For the editor. Both start from the file in the work folder; `d` has the changed and the new rows.
    std::vector<LevelPropertyInfo> UpdateProperty(int id, const Table& d, bool del);
    void Save(std::string_view filePath, int id, const Table& d, bool del);

  private:
    static Table LoadFromFile(std::string_view filePath, bool isEditor, std::string_view folder);

    Table _mainDict, _branchDict;
};

}  // namespace game
