// Ladybirds leave the board below, like fruit, but climb a cell after each move of the player.
#pragma once

#include "engine/pieces/jewel.h"

namespace game {

class Ladybird : public engine::Jewel {
    COMPONENT(Ladybird, Jewel)
  public:
    void onEnable() override;
    void onDropping() override;
    void onDroppingEnd() override;

    bool restsFromFall();  // it has fallen since the last time, and stays where it is
    bool climb();          // changes places with the piece above, if there is a way

  private:
    void play(std::string_view clip) const;

    Ref<ClipPlayer> look_;
    bool falling_ = false, fell_ = false;
};

}  // namespace game
