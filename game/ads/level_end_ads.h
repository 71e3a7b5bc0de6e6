// What follows a level that has ended: a full-screen advertisement, or none; and how often the player has
// failed a level in a row, by which it gets easier.
#pragma once

namespace game::LevelEndAds {

enum class AdKind {
    none = 0,
    normal = 1,
    video = 2,  // the player may watch it, for a reward
};

// Asked once at each end, before it is booked.
AdKind interstitialAfterWin();
AdKind interstitialAfterLoss();
// After a video was watched, the next one is due later.
void resetAdScore();

}  // namespace game::LevelEndAds
