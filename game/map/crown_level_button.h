// The map of crown levels (content/scenes/LevelMap 4.xml): one button for the next level in place of a road,
// the way to the next chest, and the player's place in the ranking. After a won level it shows what that has
// brought, and leads on to the next one by itself; not after one that was lost.
#pragma once

#include "game/events/crown_levels/next_crown_level.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/slider.h"

namespace game {

class CrownLevelButton : public NextCrownLevel {
    COMPONENT(CrownLevelButton, NextCrownLevel)
  public:
    void onStart() override;
    void onUpdate() override;

    void play() override;
    void openRanking();
    void openChest() override;
    void openNewestPage();  // back to the levels that are won

  private:
    void refresh();
    void showChest();
    void fitCastle();
    Sequence bringMarker();
    Sequence collectCrowns();

    Ref<Text> levelNumber_, crownRankText_, wayText_;
    Ref<Object> rank_;  // none without a server
    Ref<Slider> way_;
    Ref<Object> crown_;  // where crowns fly to
    Ref<ClipPlayer> chest_;
    Ref<Object> goods_;    // that are in it
    Ref<Object> castle_;   // on short screens it is smaller
    int shownChest_ = -1;  // by its crowns
    double refreshed_ = 0;
    bool pressed_ = false;  // the player has gone on already
};

}  // namespace game
