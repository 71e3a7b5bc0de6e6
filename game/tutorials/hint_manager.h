// Runs the lesson of the level being played: darkens everything but what a step is about, says what to do,
// points at it, and lets only that move through to the board. Whoever wants a lesson clones the template
// "UI/Guide/GuideManager"; it begins by itself and goes when the lesson has ended. On the map it shows the
// boosters in the window before level 7.
//
// lesson.h has the steps as data.
#pragma once

#include "engine/pieces/kw_jewel.h"
#include "game/tutorials/lesson.h"
#include "game/ui/spotlight.h"
#include "platform/drawing/clip_area.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"

namespace game {

class ObjectivesNewControl;

class HintManager : public Component {
    COMPONENT(HintManager, Component)
  public:
    static inline Ref<HintManager> current;

    // Whether the player may make this move now, which then counts as done; a tap has no `destination`. Ask
    // last: nothing may refuse the move afterwards.
    bool IsMoveValid(const engine::Kw_Jewel& target, const engine::Kw_Jewel* destination);
    // The step that waits for the player; none between two.
    const LessonStep* asked() const { return asked_; }
    Object* SkipBtn() const { return SkipBtn_.get(); }
    Object* SkipMaxBtn() const { return SkipMaxBtn_.get(); }

    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

  private:
    static const engine::EventTable<HintManager> events;
    void ShowNextOk() { asked_ = nullptr; }  // what the step asked for has been done
    void Close_Guide();                      // "Skip": the whole lesson ends
    void Close_GuideMax() { ShowNextOk(); }  // "Got it"

    Sequence teach(const Lesson& lesson);
    bool show(const LessonStep& step);  // false when the board lacks what it needs
    void hide();
    Sequence ExitHint(float pause = 0);
    static bool rests();

    // --- what a step shows (hint_manager_view.cpp) ---
    bool pointAtCells(const LessonStep& step);
    bool pointAtBooster(engine::GameEnum::propsType booster);
    void HighLight_LevelTarget(bool shown);
    void ShowHintMessage(const LessonStep& step);
    void GrayAll(bool canSkip);
    void UnGrayAll();
    void fadeMask(float alpha);

    // --- boosters before a level (booster_choice.cpp) ---
    Sequence ShowHint_PreItem1();

    const Lesson* lesson_ = nullptr;
    const LessonStep* asked_ = nullptr;
    SequenceHandle teaching_;
    Spotlight spotlight_;
    TweenHandle fading_;

    // From the template.
    Ref<OpacityGroup> MaskBg_;         // the dark; presses end there also while it is clear
    Ref<ClipPlayer> HintMessagesObj_;  // the box, with the second button
    Ref<Text> GuideInfoText_;
    Ref<Object> GuidePicture_;
    Ref<Object> SkipBtn_, SkipMaxBtn_;
};

// Where the middle of a message stands: at the height wished, or as near to it as it hides nothing of what
// is shown. `message` is measured around its middle; everything in the same space.
float placeMessage(float wished, Rect message, Rect shown, Rect screen);

// The voice of the figure beside the message, for its clip.
class GuideVoice : public Component {
    COMPONENT(GuideVoice, Component)
  public:
    void StartVoice();
    void StopVoice();
};

}  // namespace game
