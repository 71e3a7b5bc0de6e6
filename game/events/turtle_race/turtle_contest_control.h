// The windows of the turtle race: the race with its five lanes (UI/Events/turtleContest), and the one in
// which the player joins (UI/Events/turtleContestHelp).
#pragma once

#include "engine/core/event_system.h"
#include "game/live/event_time_text.h"
#include "game/ui/heads/head_control.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/slider.h"

namespace game {

struct Ranked;

class TurtleContestControl : public Component {
    COMPONENT(TurtleContestControl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnButtonClick();  // takes the prize, or goes on

  private:
    static const engine::EventTable<TurtleContestControl> events;
    void show();

    Ref<Object> lanes_, prizes_;
    Ref<Text> buttonText_;
    Ref<EventTimeText> time_;
};

// One lane. The turtle walks from where the player saw it last.
class TurtleLaneControl : public Component {
    COMPONENT(TurtleLaneControl, Component)
  public:
    void onCreate() override;
    void show(const Ranked& turtle, size_t lane);

  private:
    void showLevels(float levels);

    Ref<HeadControl> head_;
    Ref<Text> nameText_, levelText_;
    Ref<Slider> way_;
    Ref<Image> turtle_, ground_;
    Ref<Object> place_;
    TweenHandle walking_;
};

class TurtleContestPopupControl : public Component {
    COMPONENT(TurtleContestPopupControl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void TurtleButtonClick();  // joins

  private:
    static const engine::EventTable<TurtleContestPopupControl> events;
    void showRace();

    Ref<Object> prizes_;
};

}  // namespace game
