// The three tasks that the player has each day: an easy, a middle and a hard one. What he does for them
// becomes progress with the level that it belongs to; the map pays for finished ones (game/map/map_tasks.cpp)
// and draws new ones on a new day. The window that shows them is game/daily/daily_tasks.h.
#pragma once

#include <array>

#include "engine/core/piece_color.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/config/daily_task_table.h"

namespace game {

class TodaysTasks : public engine::Singleton<TodaysTasks> {
  public:
    static constexpr int refreshesADay = 6;
    using Value = engine::Stored<int>;
    struct Task {
        Value id, progress;  // id 0: a free place
        Value taken;         // 1: it was paid
        int added = 0;       // since the map last showed it
    };
    std::array<Task, 3> tasks{{{Value{"task_id_0"}, Value{"task_pro_0"}, Value{"task_get_0"}},
                               {Value{"task_id_1"}, Value{"task_pro_1"}, Value{"task_get_1"}},
                               {Value{"task_id_2"}, Value{"task_pro_2"}, Value{"task_get_2"}}}};
    // Changes of a task that are left today; the first one is free.
    Value refreshesLeft{"task_refresh", refreshesADay, {0, refreshesADay}};
    Value hasNewTasks{"task_new"};  // 1: the player hasn't looked at today's tasks

    // What the player has just done, while there are tasks.
    void count(Deed deed);
    void countCleared(engine::PieceColor piece);
    void countMade(engine::GameEnum::PowerUpType powerUp);  // by a match
    void bookCounted();                                     // all of it is progress now
    // Draws three tasks when it is a new day, and pays what is left of the old one.
    void beginDay();
    void replaceTask(int place);                       // another one in its place
    const DailyTaskInfo::Tier* tier(int place) const;  // its goal and goods; none for a free place
    bool isFinished(int place) const;
    bool canRefresh(int place) const;
    void payFinished();  // once, all in one window

  private:
    bool areOfToday();
    bool draw(int place, std::vector<int> others);  // none of those

    std::array<int, size_t(Deed::missileMade) + 1> counted_{};
    engine::Stored<std::string> day_{"task_day"};
};

}  // namespace game
