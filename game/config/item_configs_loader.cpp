#include "game/config/item_configs_loader.h"

#include "engine/board/item_configs.h"
#include "engine/core/hooks.h"
#include "engine/core/table_file.h"
#include "game/config/item_config_factory.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "tables/ItemConfig_generated.h"
#include "tables/ToolItemConfig_generated.h"

namespace game {

using engine::LoadStringFromFB;
using engine::N_ItemConfig;
using engine::N_ItemConfigs;
using engine::TableFile;

namespace {

// All numbers of a text, or a damaged table.
template <class Parse>
auto numbers(std::string_view text, Parse parse) {
    std::vector<typename decltype(parse(text))::value_type> values;
    for (const std::string_view part : platform::split(text, ',')) {
        const auto value = parse(platform::trim(part));
        if (!value) throw TableFile::Damaged("\"" + std::string(text) + "\" isn't made of numbers");
        values.push_back(*value);
    }
    return values;
}

std::shared_ptr<N_ItemConfig> read(const ItemConfigFlatBuf& row) {
    auto config = ItemConfigFactory::CreateItemConfig(engine::GameEnum::itemType(row.ItemType()));
    config->id = row.ID();
    config->dataType = engine::GameEnum::itemDataType(row.DataType());
    config->itemType = engine::GameEnum::itemType(row.ItemType());
    config->lev = row.Lev();
    config->externdValue = row.ExterndValue();
    config->icon = LoadStringFromFB(row.Icon());
    config->prefab = LoadStringFromFB(row.Template());
    // Most rows leave the column empty: they cover one cell.
    config->SetSize(row.Size() == 0 ? engine::KwVector2Int{1, 1}
                                    : engine::KwVector2Int{row.Size() / 10, row.Size() % 10});
    config->isBlock = row.IsBlock() == 1;
    config->isPlaceHolder = row.PlaceHolder() == 1;
    config->isAssetIsPrefab = row.AssetIsTemplate() == 1;
    config->haveDynamicData = row.Dynamic() == 1;
    config->girdsInfo = ItemConfigsLoader::ParseGirds(LoadStringFromFB(row.OffsetID()));
    if (const std::string offset = LoadStringFromFB(row.DisplayOffset()); !offset.empty())
        if (const auto values = numbers(offset, platform::parseNumber); values.size() == 2)
            for (const int i : {0, 1}) config->displayOffset[i] = float(values[size_t(i)]);
    return config;
}

}  // namespace

N_ItemConfig::Footprint ItemConfigsLoader::ParseGirds(std::string_view girdsStr) {
    if (girdsStr.empty()) return nullptr;
    auto cells = std::make_shared<std::vector<N_ItemConfig::FootprintCell>>();
    for (const std::string_view part : platform::split(girdsStr, '|')) {
        cells->push_back({0, 0, 0});
        if (part.empty()) continue;
        const auto values = numbers(part, platform::parseInt);
        if (values.size() == 3) cells->back() = {int(values[0]), int(values[1]), int(values[2])};
    }
    return cells;
}

static void LoadItemConfigs(N_ItemConfigs::ItemConfigDict& items, N_ItemConfigs::UpgradeDict& jewels) {
    for (auto& config : TableFile::read("GameData/ItemConfig.data").rows<ItemConfigListFlatBuf>(read)) {
        if (N_ItemConfigs::IsJewel(config->itemType) &&
            config->dataType != engine::GameEnum::itemDataType::target)
            jewels[config->GetUpgradeDictKey()].push_back(config);
        if (!items.emplace(config->id, config).second) platform::logError("id ", config->id, " has exist!");
    }
}

void ItemConfigsLoader::Connect() {
    auto& hooks = engine::KwMapDataDelegate::Instance();
    hooks.CreateItemConfigHander = ItemConfigFactory::CreateItemConfig;
    hooks.CreateItemConfBaseHander = ItemConfigFactory::CreateItemConf;
    N_ItemConfigs::loadItemConfigsHandler = LoadItemConfigs;
}

void ItemConfigsLoader::LoadDataForEditor() {
    struct Names {
        int id;
        std::string name, category;
    };
    const auto rows =
        TableFile::read("GameData/ToolItemConfig.data")
            .rows<ToolItemConfigListFlatBuf>([](const ToolItemConfigFlatBuf& row) {
                return Names{row.ID(), LoadStringFromFB(row.Name()), LoadStringFromFB(row.Category())};
            });
    for (const Names& row : rows)
        if (const auto& config = N_ItemConfigs::Instance().GetItemConfig(row.id))
            config->SetDataForEditor(row.name, row.category, "", "");
}

}  // namespace game
