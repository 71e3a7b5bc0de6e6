// A volcano trip begins (UI/Events/VolcanoStartWindow): a hundred players come together, some of them with a
// face.
#pragma once

#include "game/ui/heads/head_picture.h"
#include "platform/drawing/text.h"

namespace game {

class VolcanoStartWindow : public Component {
    COMPONENT(VolcanoStartWindow, Component)
  public:
    void onStart() override;
    void openPanel();  // to the islands

  private:
    Sequence gather();

    std::vector<Ref<HeadPicture>> heads_;  // in the order in which they come
    Ref<Text> text_;
    Ref<Object> playButton_;
};

}  // namespace game
