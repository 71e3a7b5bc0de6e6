#include "tools/levels/contents.h"

#include <set>

#include "engine/core/enum_facts.h"
#include "items/spawner_type.h"
#include "platform/base/log.h"
#include "platform/storage/json.h"
#include "tools/levels/board.h"

namespace tools::levels {

using engine::LevelConfig;
using engine::GameEnum::CellLayer;
using Cell = engine::Cell;
using enum engine::GameEnum::CellLayer;

namespace {

constexpr std::string_view noPiece = "No piece";

Symbol::Item plain(const SharedItemConfig& item) { return {item, {}}; }

// The settings of one cell of a thing, without its place.
engine::Json settingsAt(const LevelConfig& level, CellLayer layer, Cell cell) {
    engine::Json settings = engine::Json::object();
    for (int index = 1; index <= 4; ++index)
        if (const int value = level.cellValue(cell.x, cell.y, layer, index); value != -1)
            settings[platform::concat("value", index)] = value;
    const SharedItemConfig& item = level.itemAt(layer, cell.x, cell.y);
    if (!item || !item->record) return settings;
    settings.update(item->record->toJson());
    for (const char* place : {"C", "R"}) settings.erase(place);
    return settings;
}

Thing thingAt(const LevelConfig& level, CellLayer layer, Cell anchor) {
    Thing thing{layer, anchor, {}, level.itemAt(layer, anchor.x, anchor.y), {}};
    thing.meaning = std::to_string(thing.item->id);
    for (const auto& part : thing.item->footprintCells()) {
        thing.cells.push_back(anchor + Cell{part.column, part.row});
        thing.meaning += ' ' + settingsAt(level, layer, thing.cells.back()).dump();
    }
    if (thing.item->itemType == engine::ItemTypes::spawner) {
        engine::SpawnConfig spawn = thing.item->spawnConfig;
        spawn.column = spawn.row = 0;
        thing.meaning += spawn.toJson().dump();
    }
    return thing;
}

// The item of a layer that every new cell has; -1 for none.
int usualItem(const LevelConfig& level, CellLayer layer, Cell cell) {
    static const int board = itemNamed("Cell")->id, piece = itemNamed("Random jewel")->id;
    if (layer == fixBackground) return board;
    if (layer == gravity) return engine::GameDefine::gravityDownId();
    const auto type = engine::GameEnum::CellType(level.cellType(cell.x, cell.y));
    return layer == middleJewel && type == engine::GameEnum::CellType::hasItem ? piece : -1;
}

}  // namespace

bool hasValues(const LevelConfig& level, CellLayer layer, Cell cell) {
    return std::ranges::any_of(std::array{1, 2, 3, 4}, [&](int index) {
        return level.cellValue(cell.x, cell.y, layer, index) != -1;
    });
}

std::vector<Thing> thingsOf(const LevelConfig& level) {
    std::vector<Thing> things;
    for (int number = 0; number < LevelConfig::layerCount; ++number) {
        const auto layer = CellLayer(number);
        if (layer == jumperline) continue;
        std::set<int> covered;  // by an item whose anchor is elsewhere
        auto eachItem = [&](auto visit) {
            for (int column = 0; column < level.columns; ++column)
                for (int row = 0; row < level.rows; ++row)
                    visit(Cell{column, row}, level.itemAt(layer, column, row));
        };
        eachItem([&](Cell cell, const SharedItemConfig& item) {
            if (!item || item->isPlaceholder()) return;
            for (const auto& part : item->footprintCells())
                if (part.column != 0 || part.row != 0)
                    covered.insert(engine::CellMath::cellKey(cell + Cell{part.column, part.row}));
        });
        eachItem([&](Cell cell, const SharedItemConfig& item) {
            if (covered.contains(engine::CellMath::cellKey(cell))) return;
            const int usual = usualItem(level, layer, cell);
            if (!item && layer == middleJewel && usual != -1)
                things.push_back({layer, cell, {cell}, nullptr, std::string(noPiece)});
            if (item && !item->isPlaceholder() && (item->id != usual || hasValues(level, layer, cell)))
                things.push_back(thingAt(level, layer, cell));
        });
    }
    return things;
}

std::vector<std::string> meaningsOf(const Symbol& symbol) {
    std::vector<std::string> meanings;
    if (symbol.noPiece) meanings.emplace_back(noPiece);
    auto add = [&](const Symbol::Item& item, const engine::SpawnConfig* spawn) {
        LevelConfig trial(1, engine::GameDefine::maxColumns, engine::GameDefine::maxRows);
        Cell anchor{0, 0};
        for (const auto& part : footprintOf(item))
            anchor = {std::max(anchor.x, -part.column), std::max(anchor.y, -part.row)};
        placeItem(trial, anchor, item);
        const CellLayer layer = item.config->cellLayer;
        if (spawn) trial.itemAt(layer, anchor.x, anchor.y)->spawnConfig = *spawn;
        meanings.push_back(thingAt(trial, layer, anchor).meaning);
    };
    for (const Symbol::Item& item : symbol.items) add(item, nullptr);
    if (symbol.spawn) add(plain(itemNamed("Spawner")), &*symbol.spawn);
    return meanings;
}

std::string descriptionOf(const LevelConfig& level, const Thing& thing) {
    if (!thing.item) return std::string(noPiece);
    LevelConfig trial(1, level.columns, level.rows);
    placeItem(trial, thing.anchor, plain(thing.item));
    engine::Json usual = settingsAt(trial, thing.layer, thing.anchor);
    if (engine::EnumFacts::isResizable(thing.item->itemType)) usual.erase("W"), usual.erase("H");
    const engine::Json own = settingsAt(level, thing.layer, thing.anchor);
    std::string settings;
    for (const auto& [name, value] : own.items())
        if (!usual.contains(name) || usual[name] != value)
            settings += platform::concat(settings.empty() ? " (" : ", ", name, " ", value.dump());
    return thing.item->name + settings + (settings.empty() ? "" : ")");
}

}  // namespace tools::levels
