// The button of one booster: its picture, how many the player has, or how long it is free. It stands in the
// bottom bar of a level, in the window before a level, and where the player only sees what there is. It
// changes no goods: it tells what the player wants, and its window acts.
#pragma once

#include <optional>

#include "engine/core/message.h"
#include "engine/level/pause_hold.h"
#include "game/player/held_good.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

inline const engine::Message<engine::GameEnum::GoodsType> boosterChosen;       // to be used now
inline const engine::Message<engine::GameEnum::GoodsType> boosterAskedAbout;   // what it is for
inline const engine::Message<engine::GameEnum::GoodsType> boosterWon;          // by a video
inline const engine::Message<engine::GameEnum::GoodsType, int> boosterBought;  // so many
inline const engine::Message<engine::GameEnum::GoodsType> boosterArrived;  // on its button (BoosterArrival)

class BoosterButton : public Component {
    COMPONENT(BoosterButton, Component)
  public:
    engine::GameEnum::GoodsType type() const { return type_; }
    bool isSelected() const { return selected_; }  // for the coming level
    bool isLocked() const { return locked_; }

    void refresh();
    bool isFree() const;  // in the level that teaches it, or for a while

    void choose();       // for the coming level
    void chooseOrBuy();  // before a level: chosen or not
    void useOrBuy();     // in a level: used, or bought
    void explain();      // says what it is for

    // A video instead of a booster (booster_video.cpp).
    bool canGetByVideo() const;
    bool watchVideo();  // false when none was shown

    void onCreate() override;
    void onUpdate() override;

  private:
    HeldGood& props() const;

    engine::GameEnum::GoodsType type_{};
    bool onlyShows_ = false;  // what the player has: neither locked nor chosen
    bool selected_ = false, locked_ = false;
    bool chosenWhileFree_ = false;  // by the game, not by the player
    int lastSeconds_ = 0;
    std::optional<engine::PauseHold> video_;  // while one runs
    Ref<Image> icon_;
    Ref<Object> lockedLook_, selectedLook_, addMark_, videoMark_;
    Ref<Object> tick_;  // the tick of a chosen one; the time takes its place
    Ref<Object> numBackground_, timeMark_;
    Ref<Text> numText_, timeText_, lockText_;
};

}  // namespace game
