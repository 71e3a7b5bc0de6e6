// The tasks of the day as the player sees them: the window with all three, where each can be changed for
// another one, and the banner that the map shows after a level. TodaysTasks (game/events/todays_tasks.h) has
// the rules.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

namespace game {

// One task, in the window (TaskRow.xml) or as a banner (DailyTask.xml).
class DailyTasks : public Component {
    COMPONENT(DailyTasks, Component)
  public:
    void showTask(int index);
    void showProgressMade(int index);  // from where the player was before the last level
    void replaceTask();                // another one, free or for a video
    void updateRefreshButton(bool watching);

  private:
    void show(int index, int progress);
    void showProgress(int progress);
    Sequence countUp(int from, int to);

    std::vector<Picture> pictures_;  // by the number of the task, from 1
    Ref<Image> icon_;
    Ref<Text> taskText_, progressText_, gainText_;
    Ref<Slider> progress_;
    Ref<Object> awardItemPanel_, doneMark_;
    Ref<Button> refreshButton_;
    Ref<Object> freeRefreshMark_, videoRefreshMark_;  // free, for a video
    int index_ = 0, goal_ = 1;
};

class DailyTasksWindow : public Component {
    COMPONENT(DailyTasksWindow, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void watchVideoFor(int index);
    void showNewTask(int index);  // in place of one that was replaced
    void updateButtons();

  private:
    void showDay();

    std::vector<Ref<DailyTasks>> tasks_;
    double leftOfDay_ = 0;  // seconds
    bool watching_ = false, loaded_ = false;
};

}  // namespace game
