#include "game/config/background_conf.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "tables/BackgroundDB_generated.h"

namespace game {

void BackgroundConfMan::Load(const engine::TableFile& file) {
    _infoList = file.rows<BackgroundDBListFlatBuf>([](const BackgroundDBFlatBuf& row) {
        return BackgroundInfo{row.StartLevId(), row.EndLevId(), row.BackgroundIndex(),
                              engine::tableText(row.LevelMapName())};
    });
    maxLevel = 0;
    LevelMapMaxList = {0};
    LevelMapNameList = {""};
    for (const BackgroundInfo& page : _infoList) {
        maxLevel = std::max(maxLevel, page.EndLevId);
        LevelMapMaxList.push_back(page.EndLevId);
        LevelMapNameList.push_back(page.LevelMapName);
    }
}

int BackgroundConfMan::GetBackgroundIndex(int lev) const {
    const auto page = std::ranges::find_if(_infoList, [&](const BackgroundInfo& info) {
        return info.StartLevId <= lev && lev <= info.EndLevId;
    });
    return page == _infoList.end() ? 1 : page->BackgroundIndex;
}

}  // namespace game
