// A player's head in its frame (content/templates/parts/head.xml). With a PlayerHead beside it, it is that
// of the player who holds the device: in the map's top bar, and on the marker that walks from level to level.
// `newMark` shows how many heads there are that the player hasn't seen.
#pragma once

#include "engine/core/game_enum.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class HeadPicture : public Component {
    COMPONENT(HeadPicture, Component)
  public:
    // A good without pictures changes nothing.
    void setLook(engine::GameEnum::GoodsType headIcon, engine::GameEnum::GoodsType headFrame);

  private:
    Ref<Image> headIconImage_;
    Ref<Image> headIconBackgroundImage_, frameImage_;  // none for the head alone
    Ref<Object> newMark_;
    Ref<Text> newCountText_;
};

class PlayerHead : public Component {
    COMPONENT(PlayerHead, Component)
  public:
    void refresh();

    void onCreate() override;
    void onStart() override { refresh(); }

  private:
};

}  // namespace game
