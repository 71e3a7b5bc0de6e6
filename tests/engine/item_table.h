// A registry with the few kinds of items that tests of levels need; the ids that the engine itself uses are
// those of the game. The hooks that make items are the engine's own answers, with records for chains and
// teleporters.
#pragma once

#include "engine/board/cell_record.h"
#include "engine/board/item_configs.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"

class ItemTable {
  public:
    ItemTable() {
        engine::N_ItemConfigs::Instance() = {};
        engine::N_ItemConfigs::loadItemConfigsHandler = fill;
        engine::N_ItemConfigs::Instance().Load();
        engine::KwMapDataDelegate::Instance().CreateItemConfBaseHander = record;
    }
    ItemTable(const ItemTable&) = delete;
    ~ItemTable() {
        engine::N_ItemConfigs::Instance() = {};
        engine::N_ItemConfigs::loadItemConfigsHandler = nullptr;
        engine::KwMapDataDelegate::Instance().CreateItemConfBaseHander = nullptr;
    }

  private:
    static void fill(engine::N_ItemConfigs::ItemConfigDict& items,
                     engine::N_ItemConfigs::UpgradeDict& jewels) {
        using engine::GameEnum::itemType;
        using enum engine::GameEnum::itemDataType;
        struct Row {
            int id;
            engine::GameEnum::itemDataType layer;
            int type, lev;  // for targets the type is a TargetType
            bool dynamic = false;
        };
        const Row rows[] = {
            {1, fixBackground, int(itemType::NONE), 0},
            {3, fixBackground, int(itemType::NONE), 2},
            {4, fixBackground, int(itemType::NONE), 3},
            {10, middileJewel, int(itemType::RED_JEWEL), 0},
            {12, middileJewel, int(itemType::BLUE_JEWEL), 0},
            {42, middileJewel, int(itemType::BLUE_JEWEL), 2},
            {105, middileJewel, int(itemType::RANDOM_COLOR), 0},
            {145, middileJewel, int(itemType::BIG_WALL), 4},
            {146, middileJewel, int(itemType::BIG_WALL), 0},
            {170, middileJewel, int(itemType::SEWAGETANK), 0},
            {180, topJewel, int(itemType::CHAIN), 0, true},
            {220, jewelDecorate, int(itemType::ICESHELL), 0},
            {1101, jumperline, int(itemType::JUMPLINE), 0},
            {1401, gravity, int(itemType::GRAVITY), 0},
            {1402, gravity, int(itemType::GRAVITY), 1},
            {1403, gravity, int(itemType::GRAVITY), 2},
            {1404, gravity, int(itemType::GRAVITY), 3},
            {1501, conveyor, int(itemType::CONVEYOR), 0},
            {1502, conveyor, int(itemType::CONVEYOR), 1},
            {1503, conveyor, int(itemType::CONVEYOR), 2},
            {1504, conveyor, int(itemType::CONVEYOR), 3},
            {1730, drop, int(itemType::SPAWN), 0},
            {1740, trans, int(itemType::TELEPORTER), 0, true},
            {10005, target, int(engine::GameEnum::TargetType::red), 0},
            {10023, target, int(engine::GameEnum::TargetType::Dragon), 0},
            {10033, target, int(engine::GameEnum::TargetType::sewage), 0},
        };
        for (const Row& row : rows) {
            auto config = std::make_shared<engine::N_ItemConfig>();
            config->id = row.id;
            config->dataType = row.layer;
            config->itemType = itemType(row.type);
            config->lev = row.lev;
            config->haveDynamicData = row.dynamic;
            config->SetSize({1, 1});
            items.emplace(row.id, config);
            if (engine::N_ItemConfigs::IsJewel(config->itemType) && row.layer == middileJewel)
                jewels[config->GetUpgradeDictKey()].push_back(config);
        }
        items.at(145)->SetSize({2, 2});
        items.at(145)->girdsInfo = std::make_shared<std::vector<engine::N_ItemConfig::FootprintCell>>(
            std::vector<engine::N_ItemConfig::FootprintCell>{
                {0, 0, 145}, {1, 0, 146}, {0, 1, 146}, {1, 1, 146}});
        items.at(146)->isPlaceHolder = true;
    }
    static std::shared_ptr<engine::ItemConfBase> record(engine::GameEnum::itemType kind) {
        if (kind == engine::GameEnum::itemType::CHAIN) return std::make_shared<engine::ChainItemConf>();
        if (kind == engine::GameEnum::itemType::TELEPORTER) return std::make_shared<engine::Teleporterconf>();
        return nullptr;
    }
};
