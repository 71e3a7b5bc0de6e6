// The three tasks that the player has each day, and how far he is with each. Levels count towards them
// (VavaraZodadaData::AddTasksNumList) while tasks are open. Nobody hands out tasks yet, so every place is
// free.
#pragma once

#include <array>

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class TaskManager : public engine::Singleton<TaskManager> {
  public:
    struct Task {
        engine::Stored<int> id, progress;  // id 0: a free place
        int added = 0;                     // since the map last showed it
    };
    std::array<Task, 3> tasks{{{engine::Stored<int>{"task_id_0"}, engine::Stored<int>{"task_pro_0"}},
                               {engine::Stored<int>{"task_id_1"}, engine::Stored<int>{"task_pro_1"}},
                               {engine::Stored<int>{"task_id_2"}, engine::Stored<int>{"task_pro_2"}}}};

    void UpdateTask(int id, int addNum);
};

}  // namespace game
