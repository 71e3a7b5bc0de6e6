/*
 * Plans the pieces that will fill empty cells so that some of them form the shape of an owed
 * power-up. SetDrop turns the ways to empty cells into planned drops, has GetMatch look for shapes
 * among them, marks the chosen one with its kind and sorts the drops into queues_ by the cell
 * where they enter. DropJewelInSatck hands them out from there, and nothing new is planned until
 * the queues are used up. The runs of equal colours in runs_ are kept apart from this.
 */
#include "engine/pieces/kw_jewel_drop_manager.h"

#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/pool_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/drop_shapes.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"
#include "engine/pieces/upstream_paths.h"
#include "platform/base/random.h"

namespace engine {

void Kw_JewelDropManager::AddPowerUpNeedDrop(Kind kind) {
    if (!owes(kind)) owed_.push_back(kind);
}

void Kw_JewelDropManager::SetDrop() {
    if (owed_.empty() || !queues_.empty() || KwMapData::Instance().gameMode() != GameEnum::GameModes::Play)
        return;
    planDrops();
    if (std::vector<Shape> shapes = GetMatch(); !shapes.empty()) {
        auto chosen = std::find_if(shapes.begin(), shapes.end(),
                                   [](const Shape& shape) { return shape.kind == Kind::WIND_MILL; });
        if (chosen == shapes.end()) chosen = shapes.begin() + Random::shared().range(0, int(shapes.size()));
        // Drops of a shape made of planned pieces alone have no colour yet. They share the first
        // of the pool, or they would not match; an empty pool leaves them at NONE.
        const PoolManager::Colors pool = PoolManager::Instance()->GetRandomColorPool({}, true);
        for (const Drop& drop : chosen->drops) {
            if (drop->color == Color::NONE && !pool.empty()) drop->color = pool.front();
            drop->powerUpType = chosen->kind;
        }
        // Not reached without a shape: owed_ then keeps its kinds for a later call, and the drops
        // are queued all the same.
        ClearPowerUpNeedDrop();
    }
    queueDrops();
}

// The way of the next piece for each empty cell. Pieces that are on the way already take its lowest cells.
void Kw_JewelDropManager::planDrops() {
    const KwMapData& board = KwMapData::Instance();
    const MoveDesData& map = MoveDesData::Instance();
    UpstreamPaths paths;
    for (int c = board.col - 1; c >= 0; --c)
        for (int r = board.row - 1; r >= 0; --r) {
            if (!map.IsEmpty(c, r)) continue;
            std::vector<KwVector2Int> path = paths.find({c, r});
            const auto taken = std::count_if(path.begin(), path.end(), [&](KwVector2Int cell) {
                return map.GetJewelFlag(cell.x, cell.y);
            });
            // With a path of A, B, C, D from the bottom and one flagged cell on it, A goes and the
            // new piece is planned for B.
            path.erase(path.begin(), path.begin() + taken);
            if (path.empty()) continue;
            const int key = Utils::Coordinate2Int(path.front());
            // Several empty cells can lead to the same remaining cell; the first drop planned for
            // it stays.
            if (drops_.contains(key)) continue;
            Drop drop = std::make_shared<DropPathInfo>();
            drop->pathKey = key;
            drop->path = std::move(path);
            drops_[key] = std::move(drop);
        }
}

std::vector<Kw_JewelDropManager::Shape> Kw_JewelDropManager::GetMatch() {
    std::vector<Shape> shapes;
    for (Kind kind : owed_)
        if (Shape shape; findShape(kind, shape)) shapes.push_back(std::move(shape));
    return shapes;
}

// Of planned pieces alone, whose colour is chosen later; else together with pieces of the board.
bool Kw_JewelDropManager::findShape(Kind kind, Shape& shape) {
    const auto freeDrop = [this](KwVector2Int cell) -> Drop {
        const Drop* drop = findValue(drops_, Utils::Coordinate2Int(cell));
        return drop && (*drop)->free() ? *drop : nullptr;
    };
    const auto pieceOf = [](Color color, KwVector2Int cell) {
        const Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtCoordinationInView, cell.x, cell.y, true);
        return piece && !piece->IsDestroyed && piece->IsMatchable() &&
               piece->color == GameEnumFunc::colorEnumToStr(color);
    };
    for (const auto& [key, anchor] : drops_) {
        if (!anchor->free()) continue;
        // NONE comes first, so at one anchor a shape of planned pieces alone wins over one that
        // needs the board. A coloured shape at an earlier anchor still wins over both.
        for (Color color : {Color::NONE, Color::red, Color::green, Color::blue, Color::pink, Color::yellow}) {
            const auto cells = findDropShape(kind, Utils::Int2Coordinate(key), [&](KwVector2Int cell) {
                return freeDrop(cell) || (color != Color::NONE && pieceOf(color, cell));
            });
            if (cells.empty()) continue;
            shape.kind = kind;
            // Board pieces count for the shape but are not listed: five cells, two of them on the
            // board, give three drops.
            for (KwVector2Int cell : cells)
                if (const Drop drop = freeDrop(cell)) shape.drops.push_back(drop);
            for (const Drop& drop : shape.drops) {
                drop->inMatch = true;
                drop->color = color;
            }
            return true;
        }
    }
    return false;
}

void Kw_JewelDropManager::queueDrops() {
    for (const auto& [key, drop] : drops_) {
        std::vector<Drop>& queue = queues_[Utils::Coordinate2Int(drop->path.back())];
        // Longest way first. A way of 3 cells goes between those of 4 and 2, and ahead of an
        // earlier one of 3.
        const auto place = std::find_if(queue.begin(), queue.end(), [&](const Drop& other) {
            return other->path.size() <= drop->path.size();
        });
        queue.insert(place, drop);
    }
}

std::optional<Kw_JewelDropManager::jewelDropInfo> Kw_JewelDropManager::DropJewelInSatck(int col, int row) {
    const int entry = Utils::Coordinate2Int(col, row);
    std::vector<Drop>* queue = findValue(queues_, entry);
    if (!queue) return std::nullopt;
    const Drop next = queue->front();
    queue->erase(queue->begin());
    // No empty queue may stay behind: front() above counts on a drop, and SetDrop waits until
    // queues_ itself is empty.
    if (queue->empty()) queues_.erase(entry);
    next->hadBeenCreated = true;
    return {{next, next->color}};
}

void Kw_JewelDropManager::AddDropSameColorCount(int col, int row, Color color) {
    const Run last = runs_.get(col, row);
    // Red, red, green counts 1, 2, 1. NONE starts again at 1 each time, so it can't build up a
    // run.
    const bool goesOn = color != Color::NONE && color == last.color;
    runs_.set(col, row, {color, goesOn ? last.length + 1 : 1});
}

Kw_JewelDropManager::Color Kw_JewelDropManager::GetDropSameColorBiggerThan5(int col, int row) const {
    const Run run = runs_.get(col, row);
    // Five in a row are enough, in spite of the name.
    return run.length >= 5 ? run.color : Color::NONE;
}

}  // namespace engine
