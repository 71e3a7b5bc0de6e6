#include "game/daily/daily_tasks.h"

#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/events/task_manager.h"
#include "game/live/event_button.h"
#include "game/player/game_day.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DailyTasks) {
    using C = DailyTasks;
    c.field("Res", &C::Res_).field("Icon", &C::Icon_).field("Info", &C::Info_).field("AddText", &C::AddText_);
    c.field("progess", &C::progess_).field("progessTxt", &C::progessTxt_);
    c.field("awardItemPanel", &C::awardItemPanel_).field("GetPic", &C::GetPic_);
    c.field("RefreshBtn", &C::RefreshBtn_).field("RefreshImageOne", &C::RefreshImageOne_);
    c.field("RefreshImageTwo", &C::RefreshImageTwo_);
    c.operation("UpdateTask", &C::UpdateTask);
}

DESCRIBE(DailyTasksPopupControl) { c.field("DailyList", &DailyTasksPopupControl::DailyList_); }

namespace {

TaskManager& manager() { return TaskManager::Instance(); }

const EventButton mapButton({.event = engine::GameEnum::switchType::dailyTask,
                             .window = "UI/LevelMap/AwardDaily/DailyTasksPopup",
                             .picture = "tasksIcon",
                             .waiting = [] { return manager().IsResetData != 0 ? 3 : 0; }});

}  // namespace

void DailyTasks::SetInfo(int index) {
    show(index, manager().tasks[size_t(index)].progress);
    destroyChildren(*awardItemPanel_);
    const DailyTaskConf::Tier* task = manager().tier(index);
    if (!task) return;
    for (const engine::GameItemConf& good : task->awards) {
        Object& icon = *clone(Template("game/ui/frame/ItemIconInGift"), awardItemPanel_.get());
        icon.get<ItemIconControl>()->SetInfo(good);
        icon.setLocalScale({0.68f, 0.68f});
    }
}

void DailyTasks::show(int index, int progress) {
    Index_ = index;
    const TaskManager::Task& task = manager().tasks[size_t(index)];
    GetPic_->setActive(task.taken != 0);
    const DailyTaskConf::Tier* row = manager().tier(index);
    if (!row) return;
    if (task.id <= int(Res_.size())) Icon_->picture = Res_[size_t(task.id - 1)];
    goal_ = row->goal;
    Info_->setText(Localization::With(concat("IDS_COMMON_TASKS_INFO_", task.id.get()), goal_));
    showProgress(progress);
}

// The first step already shows a tenth of the bar.
void DailyTasks::showProgress(int progress) {
    const int shown = std::min(progress, goal_);
    progess_->setValue(shown > 0 ? float(shown) / float(goal_) * 0.9f + 0.1f : 0);
    progessTxt_->setText(concat(shown, "/", goal_));
}

void DailyTasks::ShowAddTaskInfo(int index) {
    const TaskManager::Task& task = manager().tasks[size_t(index)];
    AddText_->setText(concat("+", task.added));
    show(index, task.progress - task.added);
    start(ShowAddPro(task.progress - task.added, std::min<int>(task.progress, goal_)));
}

// A new day may bring another task in its place meanwhile.
Sequence DailyTasks::ShowAddPro(int from, int to) {
    constexpr float time = 20 / 60.0f;
    co_await seconds(0.7);
    AddText_->object().setActive(true);
    if (to > from) countTo(object(), from, to, time, [this](int progress) { showProgress(progress); });
    co_await seconds(time);
    if (to >= goal_) GetPic_->setActive(true);
}

void DailyTasks::UpdateRefreshBtn(bool watching) {
    const bool free = manager().IsRefresh == TaskManager::refreshesADay,
               video = MyAdRotator::current != nullptr;
    RefreshBtn_->object().setActive(manager().canRefresh(Index_) && (free || video));
    RefreshBtn_->setInteractable(free || (video && !watching && MyAdRotator::current->IsVideoLoaded()));
    RefreshImageOne_->setActive(free);
    RefreshImageTwo_->setActive(!free);
}

void DailyTasks::UpdateTask() {
    if (!manager().canRefresh(Index_)) return;
    DailyTasksPopupControl& window = *object().getInParents<DailyTasksPopupControl>();
    if (manager().IsRefresh < TaskManager::refreshesADay) return window.watchVideoFor(Index_);
    manager().UpdateOneTask(Index_);
    engine::EventSystem::Instance().PushEvent("EVENT_DAILYTASK_REFRESHTASK", Index_ + 1);
}

const engine::EventTable<DailyTasksPopupControl> DailyTasksPopupControl::events = {
    {"EVENT_DAILYTASK_REFRESHTASK",
     [](DailyTasksPopupControl& window, const engine::Payload& p) {
         const size_t place = size_t(p[0].asInt() - 1);
         window.DailyList_[place]->object().get<ClipPlayer>()->play("DailyTask");
         window.DailyList_[place]->SetInfo(int(place));
         window.updateButtons();
     }},
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](DailyTasksPopupControl& window, const engine::Payload&) {
         window.watching_ = false;
         window.updateButtons();
     }},
};

void DailyTasksPopupControl::onCreate() { events.registerFor(*this); }
void DailyTasksPopupControl::onDestroy() { events.unregisterFor(*this); }

void DailyTasksPopupControl::onStart() {
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    showDay();
}

void DailyTasksPopupControl::showDay() {
    leftOfDay_ = secondsOfToday();
    manager().beginDay();
    manager().IsResetData = 0;
    for (size_t i = 0; i < DailyList_.size(); ++i) DailyList_[i]->SetInfo(int(i));
    updateButtons();
}

// The video may load while the window is open, and the next day begin.
void DailyTasksPopupControl::onUpdate() {
    const double left = secondsOfToday();
    if (left > std::exchange(leftOfDay_, left)) showDay();
    const bool loaded = MyAdRotator::current && MyAdRotator::current->IsVideoLoaded();
    if (std::exchange(loaded_, loaded) != loaded) updateButtons();
}

void DailyTasksPopupControl::updateButtons() {
    for (const Ref<DailyTasks>& row : DailyList_) row->UpdateRefreshBtn(watching_);
}

// What it brings is given by game/flow/reward_events.cpp, whether this window is still there or not.
void DailyTasksPopupControl::watchVideoFor(int index) {
    if (watching_ || !MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    watching_ = true;
    updateButtons();
    engine::VavaraZodadaData::Instance().VideoRequestType = concat("RefreshTask", index + 1);
    MyAdRotator::current->ShowVideoFast();
}

}  // namespace game
