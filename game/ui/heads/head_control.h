// A player's head in its frame (content/templates/parts/head.xml). With a PersonControl beside it, it is that
// of the player who holds the device: in the map's top bar, and on the marker that walks from level to level.
// `redDotTipGo` shows how many heads there are that the player hasn't seen.
#pragma once

#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class HeadControl : public Component {
    COMPONENT(HeadControl, Component)
  public:
    // A good without pictures changes nothing.
    void Set(engine::GameEnum::propsType headIcon, engine::GameEnum::propsType headFrame);

  private:
    Ref<Image> headIconImage_;
    Ref<Image> headIconBgImage_, frameImage_;  // none for the head alone
    Ref<Object> redDotTipGo_;
    Ref<Text> redDotTipNumText_;
};

class PersonControl : public Component {
    COMPONENT(PersonControl, Component)
  public:
    void UpdateImage();

    void onCreate() override { events.registerFor(*this); }
    void onStart() override { UpdateImage(); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<PersonControl> events;
};

}  // namespace game
