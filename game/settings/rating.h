// Asks how the player likes the game. Five stars lead to its page in the store, fewer to a few questions;
// whoever has answered those isn't asked again.
#pragma once

#include "game/ui/popup.h"
#include "platform/drawing/text.h"
#include "platform/ui/toggle.h"

namespace game {

class RatingStars : public Component {
    COMPONENT(RatingStars, Component)
  public:
    void StarClick(int number);
    void PingFenClick();  // on to the next window

    void onCreate() override;
    void onStart() override;

  private:
    Ref<Object> PingFenBtn_;
    Ref<Text> DescribeObj_;
    std::vector<Ref<Object>> StarObj_;  // the lit ones
    int starNumber_ = 0;
    bool answered_ = false;
};

class RatingReasons : public Component {
    COMPONENT(RatingReasons, Component)
  public:
    int star = -1;  // given before

    void SubmissionClick();
    std::string GetChoice() const;  // "1,3,": the numbers of the reasons

    void onCreate() override;

  private:
    void ToggleClick();
    void report(int flag, int action) const;
    Ref<Object> SubmissionBtn_;
    std::vector<Ref<Toggle>> reasons_;
    bool sent_ = false;
};

class RatingStore : public Component {
    COMPONENT(RatingStore, Component)
  public:
    void OpenStore();
};

}  // namespace game
