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
        engine::ItemConfigs::instance() = {};
        engine::ItemConfigs::readTable = fill;
        engine::ItemConfigs::instance().load();
        engine::BoardHooks::instance().createItemRecord = record;
    }
    ItemTable(const ItemTable&) = delete;
    ~ItemTable() {
        engine::ItemConfigs::instance() = {};
        engine::ItemConfigs::readTable = nullptr;
        engine::BoardHooks::instance().createItemRecord = nullptr;
    }

  private:
    static void fill(engine::ItemConfigs::ConfigsById& items, engine::ItemConfigs::JewelsByKey& jewels) {
        using engine::GameEnum::ItemType;
        using enum engine::GameEnum::CellLayer;
        struct Row {
            int id;
            engine::GameEnum::CellLayer layer;
            int type, lev;  // for targets the type is a TargetType
            bool dynamic = false;
        };
        const Row rows[] = {
            {1, fixBackground, int(ItemType::NONE), 0},
            {3, fixBackground, int(ItemType::NONE), 2},
            {4, fixBackground, int(ItemType::NONE), 3},
            {10, middileJewel, int(ItemType::RED_JEWEL), 0},
            {12, middileJewel, int(ItemType::BLUE_JEWEL), 0},
            {42, middileJewel, int(ItemType::BLUE_JEWEL), 2},
            {105, middileJewel, int(ItemType::RANDOM_COLOR), 0},
            {145, middileJewel, int(ItemType::BIG_WALL), 4},
            {146, middileJewel, int(ItemType::BIG_WALL), 0},
            {170, middileJewel, int(ItemType::SEWAGETANK), 0},
            {180, topJewel, int(ItemType::CHAIN), 0, true},
            {220, jewelDecorate, int(ItemType::ICESHELL), 0},
            {1101, jumperline, int(ItemType::JUMPLINE), 0},
            {1401, gravity, int(ItemType::GRAVITY), 0},
            {1402, gravity, int(ItemType::GRAVITY), 1},
            {1403, gravity, int(ItemType::GRAVITY), 2},
            {1404, gravity, int(ItemType::GRAVITY), 3},
            {1501, conveyor, int(ItemType::CONVEYOR), 0},
            {1502, conveyor, int(ItemType::CONVEYOR), 1},
            {1503, conveyor, int(ItemType::CONVEYOR), 2},
            {1504, conveyor, int(ItemType::CONVEYOR), 3},
            {1730, drop, int(ItemType::SPAWN), 0},
            {1740, trans, int(ItemType::TELEPORTER), 0, true},
            {10005, target, int(engine::GameEnum::TargetType::red), 0},
            {10023, target, int(engine::GameEnum::TargetType::Dragon), 0},
            {10033, target, int(engine::GameEnum::TargetType::sewage), 0},
        };
        for (const Row& row : rows) {
            auto config = std::make_shared<engine::ItemConfig>();
            config->id = row.id;
            config->cellLayer = row.layer;
            config->itemType = ItemType(row.type);
            config->level = row.lev;
            config->hasRecord = row.dynamic;
            config->setSize({1, 1});
            items.emplace(row.id, config);
            if (engine::ItemConfigs::isColored(config->itemType) && row.layer == middileJewel)
                jewels[config->jewelKey()].push_back(config);
        }
        items.at(145)->setSize({2, 2});
        items.at(145)->footprint = std::make_shared<std::vector<engine::ItemConfig::FootprintCell>>(
            std::vector<engine::ItemConfig::FootprintCell>{
                {0, 0, 145}, {1, 0, 146}, {0, 1, 146}, {1, 1, 146}});
        items.at(146)->placeholder = true;
    }
    static std::shared_ptr<engine::ItemRecord> record(engine::GameEnum::ItemType kind) {
        if (kind == engine::GameEnum::ItemType::CHAIN) return std::make_shared<engine::ChainRecord>();
        if (kind == engine::GameEnum::ItemType::TELEPORTER)
            return std::make_shared<engine::TeleporterRecord>();
        return nullptr;
    }
};
