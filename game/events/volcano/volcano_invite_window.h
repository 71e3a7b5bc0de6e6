// The invitation to a volcano trip (UI/Events/VolcanoInviteWindow). It also tells that the last one ran out
// of time.
#pragma once

#include "platform/drawing/text.h"

namespace game {

class VolcanoInviteWindow : public Component {
    COMPONENT(VolcanoInviteWindow, Component)
  public:
    void onStart() override;
    void join();

  private:
    static bool isOpen();
    Sequence countDown();

    Ref<Text> timeLeftText_;
    Ref<Object> timeMark_, playButton_, normalText_, timeOutNote_;
};

}  // namespace game
