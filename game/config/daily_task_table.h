// The kinds of daily tasks (game/DailyTask.tsv). Each can be given as an easy, a middle or a hard one, with a
// goal and goods of its own. TodaysTasks (game/events/todays_tasks.h) hands them out.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/core/goods_item.h"

namespace engine {
class TableFile;
}

namespace game {

// What counts for them; the numbers are those of the table.
enum class Deed {
    redCleared = 1,
    yellowCleared,
    greenCleared,
    blueCleared,
    pinkCleared,
    lineMade,
    bombMade,
    colorBombMade,
    levelWon,
    levelBegun,
    pairFired,
    boosterUsed,
    videoWatched,
    towerLevelBegun = 15,
    missileMade,
};

struct DailyTaskInfo {
    struct Tier {
        int goal, weight;  // 0 is never drawn
        std::vector<engine::GoodsItem> awards;
    };
    int id;
    std::array<Tier, 3> tiers;
};

class DailyTaskTable {
  public:
    void load(const engine::TableFile& file);
    const DailyTaskInfo* taskInfo(int id) const;  // from 1; none for others
    // Draws one for a tier, by the weights; none when there are only `others`.
    const DailyTaskInfo* drawTask(int tier, std::span<const int> others) const;
    const std::vector<DailyTaskInfo>& rows() const { return rows_; }

  private:
    std::vector<DailyTaskInfo> rows_;
};

}  // namespace game
