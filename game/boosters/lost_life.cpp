#include "game/boosters/lost_life.h"

#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "game/player/player_lives.h"

namespace game {

DESCRIBE(LostLife) { c.field("count", &LostLife::count_).field("clips", &LostLife::clips_); }

// The start of the level has taken it; here it goes for the eye.
Sequence LostLife::lose() {
    const int left = PlayerLives::instance().life();
    count_->setText(std::to_string(left + 1));
    co_await seconds(0.7);
    clips_->play("lose");
    engine::playSound("LifeLostSound");
    engine::vibrateSoftly();
    count_->setText(std::to_string(left));
}

}  // namespace game
