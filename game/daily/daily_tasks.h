// The tasks of the day as the player sees them: the window with all three, where each can be changed for
// another one, and the banner that the map shows after a level. TaskManager (game/events/task_manager.h) has
// the rules.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

// One task, in the window (TaskRow.xml) or as a banner (DailyTask.xml).
class DailyTasks : public Component {
    COMPONENT(DailyTasks, Component)
  public:
    void SetInfo(int index);
    void ShowAddTaskInfo(int index);  // from where the player was before the last level
    void UpdateTask();                // another one, free or for a video
    void UpdateRefreshBtn(bool watching);

  private:
    void show(int index, int progress);
    void showProgress(int progress);
    Sequence ShowAddPro(int from, int to);

    std::vector<Picture> Res_;  // by the number of the task, from 1
    Ref<Image> Icon_;
    Ref<Text> Info_, progessTxt_, AddText_;
    Ref<Slider> progess_;
    Ref<Object> awardItemPanel_, GetPic_;
    Ref<Button> RefreshBtn_;
    Ref<Object> RefreshImageOne_, RefreshImageTwo_;  // free, for a video
    int Index_ = 0, goal_ = 1;
};

class DailyTasksPopupControl : public Component {
    COMPONENT(DailyTasksPopupControl, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override;
    void watchVideoFor(int index);
    void updateButtons();

  private:
    static const engine::EventTable<DailyTasksPopupControl> events;

    void showDay();

    std::vector<Ref<DailyTasks>> DailyList_;
    double leftOfDay_ = 0;  // seconds
    bool watching_ = false, loaded_ = false;
};

}  // namespace game
