#include "tools/tryout/upstream_paths.h"

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/pieces/fall_map.h"

namespace tools {

using namespace engine;

namespace {

size_t at(Cell cell) { return size_t(cell.x * GameDefine::maxRows + cell.y); }

bool isEntry(Cell cell) {
    const Board* board = builtBoard();
    return board && (board->hasSpawner(cell.x, cell.y) || board->levelData->isPlainEntry(cell.x, cell.y));
}

}  // namespace

std::vector<Cell> UpstreamPaths::find(Cell cell) {
    std::vector<Cell> path;
    if (!search(cell)) return path;
    for (path.push_back(cell); from_[at(cell)] != cell; path.push_back(cell)) cell = from_[at(cell)];
    return path;
}

// Straight upstream first, then along the slides by which pieces come in from the side. A cell is closed
// while it is searched, as gravity can run in rings.
bool UpstreamPaths::search(Cell cell) {
    const GravityLink* link = liveBoard().gravityAt(cell.x, cell.y);
    if (!link) return false;
    const size_t i = at(cell);
    if (reached_[i]) return true;
    if (closed_[i]) return false;
    closed_[i] = true;

    const auto comesFrom = [&](Cell from) {
        from_[i] = from;
        return reached_[i] = true;
    };
    const FallMap& map = FallMap::live();
    if (isEntry(cell)) return comesFrom(cell);
    if (link->previous && map.canFall(link->previous->cell(), cell) && search(link->previous->cell()))
        return comesFrom(link->previous->cell());
    for (Cell offset : ChainLink::sideOffsets(ChainLink::oppositeDirection(link->dir)))
        if (map.canSlideBack(link->dir, cell, cell + offset) && search(cell + offset))
            return comesFrom(cell + offset);
    return false;
}

}  // namespace tools
