// The music of a level, in the play scene: the usual tune, one for hard levels, or one for far lands.
#pragma once

#include "game/settings/sound_switches.h"

namespace game {

class LevelMusic : public BackgroundMusic {
    COMPONENT(LevelMusic, BackgroundMusic)
  public:
    std::vector<Sound> hardClips, farClips;
    int farFrom = 0;  // the level of the map where the far lands begin

    void onCreate() override;
};

}  // namespace game
