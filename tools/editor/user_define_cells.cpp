#include "tools/editor/user_define_cells.h"

#include "engine/board/item_configs.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace tools {

namespace {

std::filesystem::path file() {
    return platform::Files::shared().userFolder() / UserDfineCellManager::FILE_PATH;
}

}  // namespace

// Items that aren't there any more are left out.
void UserDfineCellManager::Load() {
    if (!std::filesystem::exists(file())) return;
    const auto text = platform::readFile(file());
    const auto cells = text ? platform::parseJson(*text, FILE_PATH) : std::nullopt;
    if (!cells || !cells->is_array()) return;
    for (const auto& ids : *cells) {
        UserDefineCell cell;
        if (ids.is_array())
            for (const auto& id : ids)
                if (id.is_number_integer() && engine::N_ItemConfigs::Instance().GetItemConfig(id.get<int>()))
                    cell.itemIdList.push_back(id);
        if (!cell.itemIdList.empty()) cellList_.push_back(std::move(cell));
    }
}

bool UserDfineCellManager::Save() const {
    platform::Json cells = platform::Json::array();
    for (const UserDefineCell& cell : cellList_) cells.push_back(cell.itemIdList);
    return platform::replaceFile(file(), cells.dump());
}

bool UserDfineCellManager::Add(UserDefineCell cell) {
    cellList_.push_back(std::move(cell));
    return Save();
}

bool UserDfineCellManager::Remove(size_t place) {
    if (place < cellList_.size()) cellList_.erase(cellList_.begin() + long(place));
    return Save();
}

}  // namespace tools
