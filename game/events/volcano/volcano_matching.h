// A volcano trip begins (UI/Events/VolcanoMatching): a hundred players come together, some of them with a
// face.
#pragma once

#include "game/ui/heads/head_control.h"
#include "platform/drawing/text.h"

namespace game {

class VolcanoMatching : public Component {
    COMPONENT(VolcanoMatching, Component)
  public:
    void onStart() override;
    void OnPlayBtn();  // to the islands

  private:
    Sequence gather();

    std::vector<Ref<HeadControl>> headsRoot_;  // in the order in which they come
    Ref<Text> text_;
    Ref<Object> playBtn_;
};

}  // namespace game
