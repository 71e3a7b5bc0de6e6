// After a won level: its coins twice for a video (content/templates/UI/Daily/DoubleCoinAd.xml). They are the
// player's already; the map shows them once the window is gone.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class DoubleCoinAdControl : public Component {
    COMPONENT(DoubleCoinAdControl, Component)
  public:
    static bool isOffered();
    static inline bool levelHadVideo = false;  // it ended with the offer of one, which is enough
    static void AdMobVideoBack();              // the video was watched

    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnWatchAD();

  private:
    static const engine::EventTable<DoubleCoinAdControl> events;
    Ref<Text> coinText_;
    Ref<Object> watchAdBtn_;
};

}  // namespace game
