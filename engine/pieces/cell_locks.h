// Cells that nothing falls into or out of while an effect works on them. The first of two effects to finish
// opens a cell that both hold. When they open, the controller looks at the board again: pieces above them may
// have come to rest.
#pragma once

#include <span>
#include <vector>

#include "engine/board/live_level.h"
#include "engine/core/event_system.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"

namespace engine {

class CellLocks {
  public:
    CellLocks() = default;
    explicit CellLocks(std::span<const Cell> cells) {
        for (Cell cell : cells) add(cell);
    }
    CellLocks(const CellLocks&) = delete;
    ~CellLocks() { release(); }

    void add(Cell cell) {
        cells_.push_back(cell);
        FallMap::live().setLocked(cell.x, cell.y, true);
    }
    void release() {
        const std::vector<Cell> cells = std::exchange(cells_, {});
        if (cells.empty() || !level_) return;
        for (Cell cell : cells) FallMap::live().setLocked(cell.x, cell.y, false);
        tellLevelLater(&LevelMatches::resolveBest);
    }

  private:
    std::vector<Cell> cells_;
    LevelRef level_;  // that they belong to
};

}  // namespace engine
