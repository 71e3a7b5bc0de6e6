// Where collected pieces go. The top bar comes first.
#pragma once

#include "engine/core/event_system.h"

namespace engine {
class Kw_Jewel;
}

namespace game {

using namespace platform;

class FlyGoManager : public Component {
    COMPONENT(FlyGoManager, Component)
  public:
    void JewelCollect(engine::Kw_Jewel& jewel, std::string_view obstacleName);

    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<FlyGoManager> events;
};

}  // namespace game
