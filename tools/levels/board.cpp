#include "tools/levels/board.h"

#include "engine/board/cell_record.h"
#include "engine/board/item_configs.h"
#include "engine/board/level_json.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "platform/storage/json.h"
#include "tools/levels/setting_texts.h"
#include "tools/levels/text.h"

namespace tools::levels {

using engine::N_ItemConfig;
using engine::N_LevelConfig;
namespace GameDefine = engine::GameDefine;
using enum engine::GameEnum::itemDataType;

void changeSetting(N_ItemConfig& item, const std::string& name, int value) {
    const auto& record = item.dynamicValue;
    engine::Json fields = record ? record->GetJsonDict() : engine::Json::object();
    if (!fields.contains(name)) throw Fault(concat(item.name, " has no setting ", name));
    fields[name] = value;
    try {
        record->Set(fields);
    } catch (const engine::LevelFileError& error) {
        throw Fault(concat(item.name, ": ", error.what()));
    }
}

// Some kinds are as large as their settings say.
std::vector<N_ItemConfig::FootprintCell> footprintOf(const Symbol::Item& item) {
    if (!engine::GameEnumFunc::IsChangeAbleSize(item.config->itemType)) {
        if (!item.config->haveDynamicData) return item.config->GetNeedsGirds();
        const auto own = engine::N_ItemConfigs::Instance().GetANewItemConfig(item.config->id);
        own->dynamicValue =
            engine::KwMapDataDelegate::Instance().CreateItemConfBaseHander(item.config->itemType);
        for (const auto& [name, value] : item.settings)
            if (!name.starts_with("value")) changeSetting(*own, name, value);
        return own->GetNeedsGirds();
    }
    int width = 1, height = 1;
    for (const auto& [name, value] : item.settings)
        if (name == "W" || name == "H") (name == "W" ? width : height) = value;
    if (width < 1 || height < 1 || width > GameDefine::CACHE_COL || height > GameDefine::CACHE_ROW)
        throw Fault(concat(item.config->name, " can't be ", width, " by ", height, " cells large"));
    std::vector<N_ItemConfig::FootprintCell> cells;
    for (int column = 0; column < width; ++column)
        for (int row = 0; row < height; ++row) cells.push_back({column, row, -1});
    return cells;
}

static void set(N_LevelConfig& level, engine::KwVector2Int cell, const N_ItemConfig& item,
                const std::string& name, int value) {
    if (name.size() != 6 || !name.starts_with("value"))
        return changeSetting(*level.GetItemConfigInGird(item.dataType, cell.x, cell.y), name, value);
    if (value < 0 || value > engine::ExValueUtil::maxValue) throw Fault(concat(name, " can't be ", value));
    level.ModifyExValue(cell.x, cell.y, item.dataType, numberOf(name.substr(5), 1, 4), value);
}

void placeItem(N_LevelConfig& level, engine::KwVector2Int anchor, const Symbol::Item& item) {
    const N_ItemConfig& kind = *item.config;
    if (!level.ModifyCurLevelConfig(anchor.x, anchor.y, kind.id, kind.GetSize()))
        throw Fault(concat(kind.name, " can't stand in the cell ", anchor.x, ",", anchor.y));
    // The tiles of a picture have settings each. How long something is may be one, so that only now its other
    // cells are known.
    for (const auto& part : footprintOf(item)) {
        const engine::KwVector2Int own = anchor + engine::KwVector2Int{part.column, part.row};
        const ItemConfig tile = part.id > 0 ? itemNamed(std::to_string(part.id)) : nullptr;
        if (own != anchor && tile && tile->IsPlaceHolder()) {
            level.SetItemId(own.x, own.y, kind.dataType, part.id);
        } else if (own == anchor || tile) {
            for (const auto& [name, value] : item.settings) set(level, own, kind, name, value);
        }
    }
}

Board::Board(int id, const std::vector<Line>& rows, const Symbols& symbols, Faults& faults)
    : faults_(faults) {
    readRows(id, rows);
    placeAll(symbols);
    placeTeleporters();
}

void Board::readRows(int id, const std::vector<Line>& rows) {
    const size_t columns = rows.empty() ? 0 : parts(rows[0].text, ' ').size();
    if (columns == 0 || columns > GameDefine::CACHE_COL || rows.size() > GameDefine::CACHE_ROW)
        throw Fault(concat("a board has up to ", GameDefine::CACHE_COL, " columns and ",
                           GameDefine::CACHE_ROW, " rows"));
    level_ = std::make_shared<N_LevelConfig>(id, int(columns), int(rows.size()));
    signs_.resize(columns * rows.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto cells = parts(rows[i].text, ' ');
        if (cells.size() != columns)
            throw Fault(concat(cells.size(), " cells in this row, ", columns, " in the first one"),
                        rows[i].number);
        for (size_t column = 0; column < columns; ++column)
            signs_[column * rows.size() + rows.size() - 1 - i] = {rows[i].number, std::string(cells[column])};
    }
}

void Board::placeAll(const Symbols& symbols) {
    // Holes come first, then the arrows, which remove what lies in the layer of spawners, then all others.
    auto order = [](engine::GameEnum::itemDataType layer) {
        return layer == fixBackground ? 0 : layer == gravity ? 1 : int(layer) + 2;
    };
    std::multimap<int, std::function<void()>> placements;
    for (int column = 0; column < level_->col; ++column)
        for (int row = 0; row < level_->row; ++row) {
            const Cell cell{column, row};
            for (const char sign : at(cell).text)
                faults_.watch(at(cell).line, [&] {
                    const Symbol& symbol = symbols.find(sign);
                    for (const Symbol::Item& item : symbol.items)
                        placements.emplace(order(item.config->dataType),
                                           [this, cell, sign, &item] { place(item, cell, sign); });
                    if (symbol.noPiece)
                        placements.emplace(order(gravity), [this, cell] {
                            level_->SetItemId(cell.x, cell.y, middileJewel, -1);
                        });
                    if (symbol.spawn)
                        placements.emplace(order(drop),
                                           [this, cell, &symbol] { placeSpawner(cell, *symbol.spawn); });
                    if (!symbol.tunnel) return;
                    Tunnel& tunnel = tunnels_[symbol.tunnel];
                    (symbol.entrance ? tunnel.entrances : tunnel.exits).push_back(cell);
                });
        }
    for (const auto& [layer, placement] : placements) placement();
}

// The sign of an item of several cells stands in each of them; it is placed from the first one.
void Board::place(const Symbol::Item& item, Cell cell, char sign) {
    const N_ItemConfig& kind = *item.config;
    auto takenIn = [&](engine::GameEnum::itemDataType layer, Cell by) -> int& {
        return taken_[engine::Utils::MakeId(int(layer), by.x, by.y)];
    };
    auto taken = [&](Cell by) -> int& { return takenIn(kind.dataType, by); };
    // Lawn is a layer of its own, but never grows on ice or sewage, which are placed before it.
    const bool isLawn = kind.itemType == engine::GameEnum::itemType::SPREAD;
    faults_.watch(at(cell).line, [&] {
        const auto footprint = footprintOf(item);
        if (footprint.size() > 1 && taken(cell) == kind.id) return;
        const auto first = std::ranges::min(
            footprint, {}, [](const auto& part) { return std::pair(part.column, part.row); });
        const Cell anchor = cell - Cell{first.column, first.row};
        for (const auto& part : footprint) {
            const Cell covered = anchor + Cell{part.column, part.row};
            if (!level_->IsInside(covered) || at(covered).text.find(sign) == std::string::npos)
                throw Fault(concat(kind.name, " covers ", footprint.size(), " cells, and ", sign,
                                   " must stand in all of them"));
            const int below = isLawn ? takenIn(bottomJewel, covered) : 0;
            if (const int other = below ? below : taken(covered))
                throw Fault(concat(kind.name, " and ", itemNamed(std::to_string(other))->name,
                                   " can't share a cell"));
            taken(covered) = kind.id;
        }
        levels::placeItem(*level_, anchor, item);
    });
}

void Board::placeItem(Cell cell, const ItemConfig& item) {
    try {
        levels::placeItem(*level_, cell, {item, {}});
    } catch (const Fault& fault) {
        throw Fault(fault.what(), at(cell).line);
    }
}

void Board::placeSpawner(Cell cell, engine::SpawnConfig spawn) {
    faults_.watch(at(cell).line, [&] {
        placeItem(cell, itemNamed("Spawner"));
        spawn.col = cell.x, spawn.row = cell.y;
        level_->GetItemConfigInGird(drop, cell.x, cell.y)->spawnConfig = spawn;
    });
}

// Several entrances and exits of one statement belong together from left to right. A cell can be the exit of
// one and the entrance of another.
void Board::placeTeleporters() {
    struct Ends {
        int in = -1, out = -1;
    };
    std::map<int, Ends> cells;
    int number = 0;
    for (const auto& [line, tunnel] : tunnels_) {
        if (tunnel.entrances.size() != tunnel.exits.size())
            throw Fault(concat(tunnel.entrances.size(), " entrances, but ", tunnel.exits.size(), " exits"),
                        line);
        for (size_t i = 0; i < tunnel.exits.size(); ++i) {
            ++number;
            cells[engine::Utils::Coordinate2Int(tunnel.entrances[i])].in = number;
            cells[engine::Utils::Coordinate2Int(tunnel.exits[i])].out = number;
        }
    }
    for (const auto& [key, ends] : cells) {
        const Cell cell = engine::Utils::Int2Coordinate(key);
        const bool both = ends.in != -1 && ends.out != -1;
        placeItem(cell, itemNamed(both            ? "Teleporter both ways"
                                  : ends.in != -1 ? "Teleporter in"
                                                  : "Teleporter out"));
        const auto& item = level_->GetItemConfigInGird(trans, cell.x, cell.y);
        auto& record = static_cast<engine::Teleporterconf&>(*item->dynamicValue);
        if (both)
            record.inId = ends.in, record.outId = ends.out;
        else
            record.id = std::max(ends.in, ends.out);
    }
}

// A cell's arrow tells how pieces come into it; the first cell of an open belt takes that of the second.
void Board::layMoving(std::string_view kind, std::string_view text) {
    const auto path = readPath(text);
    const bool closed = path.front() == path.back();
    for (size_t i = closed ? 1 : 0; i < path.size(); ++i) {
        const Cell step = i ? path[i] - path[i - 1] : path[1] - path[0];
        const char* way = step.x > 0 ? " right" : step.x < 0 ? " left" : step.y > 0 ? " up" : " down";
        placeItem(path[i], itemNamed(concat(kind, way)));
    }
}

void Board::layBelt(std::string_view text) { layMoving("Belt", text); }
void Board::layRail(std::string_view text) { layMoving("Rail", text); }

void Board::layJumpLine(std::string_view text) {
    const auto [number, path] = wordAndRest(text);
    const int line = numberOf(number, 1, GameDefine::JUMPLINE_COUNT);
    for (const Cell cell : readPath(path)) level_->AddJumpline(line, cell.x, cell.y);
}

// Its items make the jump line on which it lies.
void Board::layCarpet(std::string_view text) {
    const auto path = readPath(text);
    if (path.size() < 3) throw Fault("a carpet covers three cells or more");
    const ItemConfig cloth = itemNamed(concat("Carpet ", carpets_.size() + 1));
    for (const Cell cell : path) {
        const auto& there = level_->GetItemConfigInGird(middileJewel, cell.x, cell.y);
        if (there && !engine::GameEnumFunc::IsJewel(there->itemType))
            throw Fault(concat("there is something else than a piece in the cell ", cell.x, ",", cell.y));
        placeItem(cell, cloth);
    }
    carpets_.push_back(path);
}

// Nothing hits what isn't shown, so that its end would be lost behind the edge of the screen.
void Board::checkCarpets() const {
    for (const auto& carpet : carpets_)
        for (const engine::MulDisplayInfo& screen : level_->mulDisplayInfo) {
            const auto shown = std::ranges::count_if(
                carpet, [&](Cell cell) { return cell.y >= screen.bottom && cell.y <= screen.top; });
            if (shown != 0 && size_t(shown) != carpet.size())
                throw Fault("a carpet can't lie across several screens");
        }
}

void Board::addScreens(std::string_view text) { readScreens(*level_, text); }

}  // namespace tools::levels
