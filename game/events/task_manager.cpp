#include "game/events/task_manager.h"

#include "engine/core/output_type.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/hooks.h"
#include "game/online/fire_base_warp.h"
#include "game/player/game_day.h"
#include "game/player/user_data_handle.h"

namespace game {

static const Hooks::Fill counting(Hooks::countForTask,
                                  [](int task, int done) { TaskManager::Instance().UpdateTask(task, done); });

void TaskManager::UpdateTask(int id, int addNum) {
    for (Task& task : tasks)
        if (task.id == id) {
            task.progress += addNum;
            task.added += addNum;
        }
}

const DailyTaskConf::Tier* TaskManager::tier(int place) const {
    const DailyTaskConf* task =
        ConfigManager::Instance().dailyTaskConfMan.GetTaskInfo(tasks[size_t(place)].id);
    return task ? &task->tiers[size_t(place)] : nullptr;
}

bool TaskManager::isFinished(int place) const {
    const DailyTaskConf::Tier* task = tier(place);
    return task && task->goal > 0 && tasks[size_t(place)].progress >= task->goal;
}

void TaskManager::payFinished() {
    std::vector<engine::GameItemConf> goods;
    for (int place = 0; place < int(tasks.size()); ++place) {
        Task& task = tasks[size_t(place)];
        if (task.taken != 0 || !isFinished(place)) continue;
        task.taken = 1;
        FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_DAILYTASK, place, task.id);
        UserDataHandle::count(UserDataHandle::dailyTaskReward);
        engine::GameItemConf::MergeGameItemConf(goods, tier(place)->awards);
    }
    if (!goods.empty())
        GiftControl::Give({.goods = goods, .source = engine::GameEnum::OutputType::dailyTask});
}

void TaskManager::beginDay() {
    if (tasks[0].id != 0 && day_.get() == todayKey()) return;
    payFinished();
    for (int place = 0; place < int(tasks.size()); ++place) draw(place);
    day_ = todayKey();
    IsRefresh = refreshesADay;
    IsResetData = 1;
}

// All that the player has now are left out, also the one that goes.
bool TaskManager::draw(int place) {
    const int held[] = {tasks[0].id, tasks[1].id, tasks[2].id};
    const DailyTaskConf* next = ConfigManager::Instance().dailyTaskConfMan.GetRandomValues(place, held);
    if (!next) return false;
    Task& task = tasks[size_t(place)];
    task.id = next->id;
    task.progress = 0;
    task.taken = 0;
    task.added = 0;
    return true;
}

bool TaskManager::canRefresh(int place) const {
    return IsRefresh > 0 && tasks[size_t(place)].taken == 0 && !isFinished(place);
}

void TaskManager::UpdateOneTask(int place) {
    if (canRefresh(place) && draw(place)) IsRefresh = IsRefresh - 1;
}

}  // namespace game
