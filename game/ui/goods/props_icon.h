// The button of one booster: its picture, how many the player has, or how long it is free. It stands in the
// bottom bar of a level, in the window before a level, and where the player only sees what there is. It
// changes no goods: it tells by events, with the booster's type, what the player wants, and its window acts.
#pragma once

#include <optional>

#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"
#include "game/player/props.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class PropsIcon : public Component {
    COMPONENT(PropsIcon, Component)
  public:
    engine::GameEnum::propsType type() const { return type_; }
    bool beSelected() const { return beSelected_; }  // for the coming level
    bool beLocked() const { return beLocked_; }

    void Refresh_States();
    bool IsFree() const;  // in the level that teaches it, or for a while

    void choose();          // for the coming level
    void OnButtonClick();   // before a level: chosen or not
    void OnButtonClick2();  // in a level: used, or bought
    void OnButtonClick3();  // says what it is for

    // A video instead of a booster (props_icon_video.cpp).
    bool CanGetItemByAd() const;
    bool PlayVideoAd();  // false when none was shown

    void onCreate() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<PropsIcon> events;
    void tell(engine::EventId id) const;
    Props& props() const;

    engine::GameEnum::propsType type_{};
    bool beSelected_ = false, beLocked_ = false;
    int lastSeconds_ = 0;
    std::optional<engine::PauseHold> video_;  // while one runs
    Ref<Image> icon_;
    Ref<Object> Locked_, Selected_, addGo_, getItemByAdGo_;
    Ref<Object> image_Selected_;  // the tick of a chosen one; the time takes its place
    Ref<Object> numBg_, image_Time_;
    Ref<Text> numText_, timeText_, lockText_;
};

}  // namespace game
