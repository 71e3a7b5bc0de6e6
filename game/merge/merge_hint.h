// The tutorial of the merge game: a dark layer over the window, above which it lifts what the player should
// use, with a message and a finger. Its steps are one table in merge_hint.cpp; the panel only reports what
// happened. The step is stored, so that it goes on after the window was closed.
#pragma once

#include <vector>

#include "game/merge/merge_kinds.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"

namespace game {

using namespace platform;

class MergePanel;

class MergeHint : public Component {
    COMPONENT(MergeHint, Component)
  public:
    enum class Event {
        never,
        next,  // its button
        helpClosed,
        boxOpened,
        dragBegan,
        gradeShown,  // a new one has reached the bar
        coinArrived,
        pairMade,  // something that pays
        collected,
        lastGiftClosed,  // of the last thing
        lastTapped,      // that one, twice
    };

    void begin(MergePanel& panel);
    void report(Event event);
    void made(MergeDragItemType kind);
    void arrives(MergeDragItemType kind, float delay);
    bool allowsDrag() const;

    void OnHintToNext() { report(Event::next); }
    void OnSkipBtnClick();

  private:
    struct Step;
    static const Step steps_[];
    const Step* step() const;

    void open();
    void close();
    Sequence openLater(float delay);
    Sequence showLastGift();
    std::vector<Object*> partsToLift(const Step& step) const;
    void lift(Object& part);
    void point(const Step& step, const std::vector<Object*>& parts);

    MergePanel* panel_ = nullptr;  // it stands in it
    Ref<Object> layer_, front_, message_, next_, finger_;
    Ref<Text> text_;
    std::vector<Ref<Object>> lifted_;
    TweenHandle pointing_;
};

}  // namespace game
