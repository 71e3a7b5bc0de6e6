#include "engine/board/item_config.h"

#include <algorithm>

#include "engine/board/level_json.h"
#include "engine/core/enum_facts.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/rules/game_define.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace engine {

namespace {

std::shared_ptr<ItemRecord> makeRecord(GameEnum::ItemType kind) {
    return BoardHooks::instance().createItemRecord(kind);
}

}  // namespace

std::shared_ptr<ItemConfig> ItemConfig::make(GameEnum::ItemType kind) {
    const auto& factory = BoardHooks::instance().createItemConfig;
    return factory ? factory(kind) : std::make_shared<ItemConfig>();
}

Cell ItemConfig::sizeInCells() const {
    return dynamicValue && EnumFacts::isResizable(itemType) ? dynamicValue->size : size_;
}

bool ItemConfig::isLocalItemConfig() const { return id / 100000 == GameDefine::levelEleIdOffset / 100000; }

void ItemConfig::copyFrom(const ItemConfig& config) {
    const Cell size = config.sizeInCells();
    *this = config;
    size_ = size;
    spawnConfig.copyForCell(config.spawnConfig, 0, 0);
}

void ItemConfig::copyForCell(const ItemConfig& config, int column, int row) {
    copyFrom(config);
    spawnConfig.copyForCell(config.spawnConfig, column, row);
    if (!config.dynamicValue) return;
    dynamicValue = makeRecord(config.dynamicValue->itemType);
    if (dynamicValue) dynamicValue->copyForCell(*config.dynamicValue, column, row);
}

void ItemConfig::restore(const SavedState& state, const Json& dynamicConfig) {
    saveData = state;
    if (dynamicConfig.empty()) return;
    const auto record = makeRecord(itemType);
    if (!record) return;
    try {
        record->read(dynamicConfig);
        dynamicValue = record;
    } catch (const LevelFileError& error) {
        logError("Saved item ", id, ": ", error.what());
    }
}

void ItemConfig::describeForEditor(std::string pName, std::string pDescription, std::string pIconForEditor,
                                   std::string pSecondFolderName) {
    name = std::move(pName);
    description = std::move(pDescription);
    iconForEditor = std::move(pIconForEditor);
    secondFolderName = std::move(pSecondFolderName);
    std::erase(secondFolderName, '\r');
}

Cell ItemConfig::randomOffset() const {
    const auto cells = footprintCells();
    if (cells.size() <= 1) return {0, 0};
    const FootprintCell& cell = cells[size_t(Random::shared().range(0, int(cells.size())))];
    return {cell.column, cell.row};
}

std::vector<ItemConfig::FootprintCell> ItemConfig::footprintCells() const {
    std::vector<FootprintCell> cells;
    if (itemType == GameEnum::ItemType::BOSS && !isPlaceHolder_) {
        for (int column = -1; column <= 1; ++column)
            for (int row = -1; row <= 1; ++row)
                cells.push_back({column, row, column == 0 && row == 0 ? id : id + 1});
        return cells;
    }
    if (footprint) return *footprint;
    const Cell size = sizeInCells();
    for (int column = 0; column < size.x; ++column)
        for (int row = 0; row < size.y; ++row) cells.push_back({column, row, -1});
    return cells;
}

}  // namespace engine
