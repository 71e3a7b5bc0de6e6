// What follows a level that has ended: a full-screen advertisement, or none; and how often the player has
// failed a level in a row, by which it gets easier.
#pragma once

namespace game::GameFunc {

enum class interstitialsType {
    none = 0,
    normal = 1,
    video = 2,  // the player may watch it, for a reward
};

// Asked once at each end, before it is booked.
interstitialsType CheckInterstitialsWhenSuc();
interstitialsType CheckInterstitialsWhenFailed();
// After a video was watched, the next one is due later.
void ResetADScore();

void ResetFailedCount();   // a level was won
void UpdateFailedCount();  // or lost

}  // namespace game::GameFunc
