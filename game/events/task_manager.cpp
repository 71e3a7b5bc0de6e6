#include "game/events/task_manager.h"

namespace game {

void TaskManager::UpdateTask(int id, int addNum) {
    for (Task& task : tasks)
        if (task.id == id) {
            task.progress += addNum;
            task.added = addNum;
        }
}

}  // namespace game
