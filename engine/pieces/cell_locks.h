// Cells that nothing falls into or out of while an effect works on them. The first of two effects to finish
// opens a cell that both hold. When they open, the controller looks at the board again: pieces above them may
// have come to rest.
#pragma once

#include <span>
#include <vector>

#include "engine/core/event_system.h"
#include "engine/pieces/move_des_data.h"

namespace engine {

class CellLocks {
  public:
    CellLocks() = default;
    explicit CellLocks(std::span<const KwVector2Int> cells) {
        for (KwVector2Int cell : cells) add(cell);
    }
    CellLocks(const CellLocks&) = delete;
    ~CellLocks() { release(); }

    void add(KwVector2Int cell) {
        cells_.push_back(cell);
        MoveDesData::Instance().SetLockMap(cell.x, cell.y, true);
    }
    void release() {
        const std::vector<KwVector2Int> cells = std::exchange(cells_, {});
        if (cells.empty() || generation_ != KwMapData::Instance().generation) return;
        for (KwVector2Int cell : cells) MoveDesData::Instance().SetLockMap(cell.x, cell.y, false);
        EventSystem::Instance().PushEvent("PROCESS_MATCH");
    }

  private:
    std::vector<KwVector2Int> cells_;
    uint32_t generation_ = KwMapData::Instance().generation;  // of the level that they belong to
};

}  // namespace engine
