#include "game/config/background_conf.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "tables/BackgroundDB_generated.h"

namespace game {

void BackgroundConfMan::Load(const engine::TableFile& file) {
    struct Page {
        int lastLevel;
        std::string scene;
    };
    maxLevel = 0;
    LevelMapMaxList = {0};
    LevelMapNameList = {""};
    for (const Page& page : file.rows<BackgroundDBListFlatBuf>([](const BackgroundDBFlatBuf& row) {
             return Page{row.EndLevId(), engine::tableText(row.LevelMapName())};
         })) {
        maxLevel = std::max(maxLevel, page.lastLevel);
        LevelMapMaxList.push_back(page.lastLevel);
        LevelMapNameList.push_back(page.scene);
    }
}

void BackgroundConfMan::EndAt(int level) {
    if (level >= maxLevel) return;
    maxLevel = level;
    const auto last = std::ranges::find_if(LevelMapMaxList, [&](int end) { return end >= level; });
    *last = level;
    LevelMapMaxList.erase(last + 1, LevelMapMaxList.end());
    LevelMapNameList.resize(LevelMapMaxList.size());
}

}  // namespace game
