// The kinds of daily tasks (game/DailyTask.tsv). Each can be given as an easy, a middle or a hard one, with a
// goal and goods of its own. TaskManager (game/events/task_manager.h) hands them out.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/core/game_item.h"

namespace engine {
class TableFile;
}

namespace game {

struct DailyTaskConf {
    struct Tier {
        int goal, weight;  // 0 is never drawn
        std::vector<engine::GameItemConf> awards;
    };
    int id;
    std::array<Tier, 3> tiers;
};

class DailyTaskConfMan {
  public:
    void Load(const engine::TableFile& file);
    const DailyTaskConf* GetTaskInfo(int id) const;  // from 1; none for others
    // Draws one for a tier, by the weights, that the player doesn't have; none when there is no such task.
    const DailyTaskConf* GetRandomValues(int tier, std::span<const int> held) const;
    const std::vector<DailyTaskConf>& rows() const { return _dict; }

  private:
    std::vector<DailyTaskConf> _dict;
};

}  // namespace game
