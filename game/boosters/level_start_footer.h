// What stands below the window before a level: the levels won in a row, or the player's place in a ranking,
// which a press opens, or in the tower its lives and the coins.
#pragma once

#include "game/boosters/level_start_view.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class LevelStartFooter : public Component {
    COMPONENT(LevelStartFooter, Component)
  public:
    void show(const LevelStartView& view);
    void openRanking();

    void onUpdate() override;

  private:
    bool crowns_ = false;   // or the stars
    double timeLeft_ = -1;  // seconds until the ranking closes; -1 for always
    Ref<Object> winStreakRoot_, ranking_, tower_;
    std::vector<Ref<Image>> winStreakIcon_;
    Ref<Image> rankIcon_;
    Ref<Text> rankText_, rankingTimeText_;
};

}  // namespace game
