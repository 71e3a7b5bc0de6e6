// The invitation to a volcano trip (UI/Events/VolcanoTip). It also tells that the last one ran out of time.
#pragma once

#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class VolcanoTip : public Component {
    COMPONENT(VolcanoTip, Component)
  public:
    void onStart() override;
    void OnPlayBtn();

  private:
    static bool isOpen();
    Sequence countDown();

    Ref<Text> activityRemainTime_;
    Ref<Object> activityTime_, playBtn_, normalText_, timeOutObj_;
};

}  // namespace game
