// The tutorial of the merge game: a dark layer over the window, above which it lifts what the player should
// use, with a message and a finger. Its steps are one table in merge_hint.cpp; messages tell what has
// happened. The step is stored, so that it goes on after the window was closed.
#pragma once

#include <vector>

#include "game/merge/merge_messages.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"

namespace game {

class MergeHint : public Component {
    COMPONENT(MergeHint, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;

    void goOn() { report(MergeEvent::next); }
    void skip();

  private:
    struct Step;
    static const Step steps_[];
    const Step* step() const;
    void report(MergeEvent event);
    void rests(MergeDragItemType kind);

    void open();
    void close();
    Sequence openLater(float delay);
    std::vector<Object*> partsToLift(const Step& step) const;
    void lift(Object& part);
    void point(const Step& step, const std::vector<Object*>& parts);

    Ref<Object> bar_, box_, things_;  // what it can lift
    Ref<Object> layer_, front_, message_, next_, finger_;
    Ref<Text> text_;
    std::vector<Ref<Object>> lifted_;
    TweenHandle pointing_;
    Vec2 screen_;  // on which all has its place
};

}  // namespace game
