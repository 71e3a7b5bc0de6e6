#include "game/flow/level_music.h"

#include <algorithm>

#include "engine/core/level_start.h"
#include "game/config/level_property_table.h"
#include "game/config/tables.h"
#include "game/player/player.h"

namespace game {

DESCRIBE(LevelMusic) {
    c.field("hardClips", &LevelMusic::hardClips)
        .field("farClips", &LevelMusic::farClips)
        .field("farFrom", &LevelMusic::farFrom);
}

void LevelMusic::onCreate() {
    const int level = engine::LevelStart::present().number;
    // Levels beside the map have high numbers; there it counts how far the player has come.
    const int place = std::min(level, int(Player::instance().openedLevel));
    if (Tables::instance().levelPropertyTable.isHard(level))
        clips = hardClips;
    else if (place >= farFrom)
        clips = farClips;
    BackgroundMusic::onCreate();
}

}  // namespace game
