#include "tools/levels/contents.h"

#include <set>

#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "platform/base/log.h"
#include "platform/storage/json.h"
#include "tools/levels/board.h"

namespace tools::levels {

using engine::N_LevelConfig;
using engine::GameEnum::itemDataType;
using Cell = engine::KwVector2Int;
using enum engine::GameEnum::itemDataType;

namespace {

constexpr std::string_view noPiece = "No piece";

Symbol::Item plain(const ItemConfig& item) { return {item, {}}; }

// The settings of one cell of a thing, without its place.
engine::Json settingsAt(const N_LevelConfig& level, itemDataType layer, Cell cell) {
    engine::Json settings = engine::Json::object();
    for (int index = 1; index <= 4; ++index)
        if (const int value = level.GetExValue(cell.x, cell.y, layer, index); value != -1)
            settings[platform::concat("value", index)] = value;
    const ItemConfig& item = level.GetItemConfigInGird(layer, cell.x, cell.y);
    if (!item || !item->dynamicValue) return settings;
    settings.update(item->dynamicValue->GetJsonDict());
    for (const char* place : {"C", "R"}) settings.erase(place);
    return settings;
}

Thing thingAt(const N_LevelConfig& level, itemDataType layer, Cell anchor) {
    Thing thing{layer, anchor, {}, level.GetItemConfigInGird(layer, anchor.x, anchor.y), {}};
    thing.meaning = std::to_string(thing.item->id);
    for (const auto& part : thing.item->GetNeedsGirds()) {
        thing.cells.push_back(anchor + Cell{part.column, part.row});
        thing.meaning += ' ' + settingsAt(level, layer, thing.cells.back()).dump();
    }
    if (thing.item->itemType == engine::GameEnum::itemType::SPAWN) {
        engine::SpawnConfig spawn = thing.item->spawnConfig;
        spawn.col = spawn.row = 0;
        thing.meaning += spawn.GetJsonDict().dump();
    }
    return thing;
}

// The item of a layer that every new cell has; -1 for none.
int usualItem(const N_LevelConfig& level, itemDataType layer, Cell cell) {
    static const int board = itemNamed("Cell")->id, piece = itemNamed("Random jewel")->id;
    if (layer == fixBackground) return board;
    if (layer == gravity) return engine::GameDefine::GetGravityDownId();
    const auto type = engine::GameEnum::cellType(level.GetCellType(cell.x, cell.y));
    return layer == middileJewel && type == engine::GameEnum::cellType::HAS_ITEM ? piece : -1;
}

}  // namespace

std::vector<Thing> thingsOf(const N_LevelConfig& level) {
    std::vector<Thing> things;
    for (int number = 0; number < N_LevelConfig::layerCount; ++number) {
        const auto layer = itemDataType(number);
        if (layer == jumperline) continue;
        std::set<int> covered;  // by an item whose anchor is elsewhere
        auto eachItem = [&](auto visit) {
            for (int column = 0; column < level.col; ++column)
                for (int row = 0; row < level.row; ++row)
                    visit(Cell{column, row}, level.GetItemConfigInGird(layer, column, row));
        };
        eachItem([&](Cell cell, const ItemConfig& item) {
            if (!item || item->IsPlaceHolder()) return;
            for (const auto& part : item->GetNeedsGirds())
                if (part.column != 0 || part.row != 0)
                    covered.insert(engine::Utils::Coordinate2Int(cell + Cell{part.column, part.row}));
        });
        eachItem([&](Cell cell, const ItemConfig& item) {
            if (covered.contains(engine::Utils::Coordinate2Int(cell))) return;
            const int usual = usualItem(level, layer, cell);
            if (!item && layer == middileJewel && usual != -1)
                things.push_back({layer, cell, {cell}, nullptr, std::string(noPiece)});
            if (item && item->id != usual && !item->IsPlaceHolder())
                things.push_back(thingAt(level, layer, cell));
        });
    }
    return things;
}

std::vector<std::string> meaningsOf(const Symbol& symbol) {
    std::vector<std::string> meanings;
    if (symbol.noPiece) meanings.emplace_back(noPiece);
    auto add = [&](const Symbol::Item& item, const engine::SpawnConfig* spawn) {
        N_LevelConfig trial(1, engine::GameDefine::CACHE_COL, engine::GameDefine::CACHE_ROW);
        Cell anchor{0, 0};
        for (const auto& part : footprintOf(item))
            anchor = {std::max(anchor.x, -part.column), std::max(anchor.y, -part.row)};
        placeItem(trial, anchor, item);
        const itemDataType layer = item.config->dataType;
        if (spawn) trial.GetItemConfigInGird(layer, anchor.x, anchor.y)->spawnConfig = *spawn;
        meanings.push_back(thingAt(trial, layer, anchor).meaning);
    };
    for (const Symbol::Item& item : symbol.items) add(item, nullptr);
    if (symbol.spawn) add(plain(itemNamed("Spawner")), &*symbol.spawn);
    return meanings;
}

std::string descriptionOf(const N_LevelConfig& level, const Thing& thing) {
    if (!thing.item) return std::string(noPiece);
    N_LevelConfig trial(1, level.col, level.row);
    placeItem(trial, thing.anchor, plain(thing.item));
    engine::Json usual = settingsAt(trial, thing.layer, thing.anchor);
    if (engine::GameEnumFunc::IsChangeAbleSize(thing.item->itemType)) usual.erase("W"), usual.erase("H");
    const engine::Json own = settingsAt(level, thing.layer, thing.anchor);
    std::string settings;
    for (const auto& [name, value] : own.items())
        if (!usual.contains(name) || usual[name] != value)
            settings += platform::concat(settings.empty() ? " (" : ", ", name, " ", value.dump());
    return thing.item->name + settings + (settings.empty() ? "" : ")");
}

}  // namespace tools::levels
