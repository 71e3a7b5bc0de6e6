#include "engine/board/item_config.h"

#include <algorithm>

#include "engine/board/level_json.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/rules/game_define.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace engine {

namespace {

std::shared_ptr<ItemConfBase> makeRecord(GameEnum::itemType kind) {
    return KwMapDataDelegate::Instance().CreateItemConfBaseHander(kind);
}

}  // namespace

std::shared_ptr<N_ItemConfig> N_ItemConfig::make(GameEnum::itemType kind) {
    const auto& factory = KwMapDataDelegate::Instance().CreateItemConfigHander;
    return factory ? factory(kind) : std::make_shared<N_ItemConfig>();
}

KwVector2Int N_ItemConfig::GetSize() const {
    return dynamicValue && GameEnumFunc::IsChangeAbleSize(itemType) ? dynamicValue->size : _size;
}

bool N_ItemConfig::IsLocalItemConfig() const { return id / 100000 == GameDefine::levelEleIdOffset / 100000; }

void N_ItemConfig::CopyData(const N_ItemConfig& config) {
    const KwVector2Int size = config.GetSize();
    *this = config;
    _size = size;
    spawnConfig.Clone(config.spawnConfig, 0, 0);
}

void N_ItemConfig::Clone(const N_ItemConfig& config, int pCol, int pRow) {
    CopyData(config);
    spawnConfig.Clone(config.spawnConfig, pCol, pRow);
    if (!config.dynamicValue) return;
    dynamicValue = makeRecord(config.dynamicValue->itemType);
    if (dynamicValue) dynamicValue->Clone(*config.dynamicValue, pCol, pRow);
}

void N_ItemConfig::SetBySaveData(const SavedState& state, const Json& dynamicConfig) {
    saveData = state;
    if (dynamicConfig.empty()) return;
    const auto record = makeRecord(itemType);
    if (!record) return;
    try {
        record->Set(dynamicConfig);
        dynamicValue = record;
    } catch (const LevelFileError& error) {
        logError("Saved item ", id, ": ", error.what());
    }
}

void N_ItemConfig::SetDataForEditor(std::string pName, std::string pDescription, std::string pIconForEditor,
                                    std::string pSecondFolderName) {
    name = std::move(pName);
    description = std::move(pDescription);
    iconForEditor = std::move(pIconForEditor);
    secondFolderName = std::move(pSecondFolderName);
    std::erase(secondFolderName, '\r');
}

KwVector2Int N_ItemConfig::GetRandomCoords() const {
    const auto cells = GetNeedsGirds();
    if (cells.size() <= 1) return {0, 0};
    const FootprintCell& cell = cells[size_t(Random::shared().range(0, int(cells.size())))];
    return {cell.column, cell.row};
}

std::vector<N_ItemConfig::FootprintCell> N_ItemConfig::GetNeedsGirds() const {
    std::vector<FootprintCell> cells;
    if (itemType == GameEnum::itemType::BOSS && !isPlaceHolder) {
        for (int column = -1; column <= 1; ++column)
            for (int row = -1; row <= 1; ++row)
                cells.push_back({column, row, column == 0 && row == 0 ? id : id + 1});
        return cells;
    }
    if (girdsInfo) return *girdsInfo;
    const KwVector2Int size = GetSize();
    for (int column = 0; column < size.x; ++column)
        for (int row = 0; row < size.y; ++row) cells.push_back({column, row, -1});
    return cells;
}

}  // namespace engine
