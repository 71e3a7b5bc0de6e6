// A level's button on the map. It knows its level from its place on the road, shows whether it is locked, the
// next to play, or passed with how many stars, and opens the level's start window. The button of a level that
// was just opened brings the player's marker to it first and leads through all that the map has to show after
// a won level (level_walk.cpp).
#pragma once

#include "engine/core/game_enum.h"
#include "game/home/reward_queue.h"
#include "game/ui/level_picture.h"
#include "platform/drawing/digit_text.h"
#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"

namespace game {

class LevelButton : public Component {
    COMPONENT(LevelButton, Component)
  public:
    static constexpr float personHeight = 120;  // of the marker above the button

    int level = 0;
    MapLevelStatus status = MapLevelStatus::locked;
    std::vector<Ref<Object>> stars;

    void onStart() override;
    void choose();
    void open();               // its start window, after the gift that the level may bring
    void showStar(int index);  // a star has landed on the button; from 0

  private:
    void show(MapLevelStatus state);
    void showStars();
    void showLevelAward();  // a mark, if it carries a prize of the wheel
    void bringPerson();
    bool giveGift() const;
    void openStartWindow();
    void place(Vec3 from);  // the marker, as if the button were there

    Sequence showStarEffect();
    Sequence bringMarker();
    Sequence stayDark();
    Sequence sendMarkerToNextPage();
    Sequence showResults();  // of the level just passed
    Sequence walk(Vec3 from, Vec3 to);
    Sequence openStartWindowSoon();

    Ref<Image> background_;
    Ref<DigitText> number_;
    Ref<Object> starGroup_;
    Ref<Object> currentLevelEffect_;  // the next to play
    Ref<Object> difficultyEffect_;    // a hard one
    Ref<Object> giftEffect_;          // boosters wait there, until the marker comes
    Ref<ClipPlayer> clips_;
    engine::GameEnum::LevelDifficulty difficulty_{};
    SequenceHandle building_;  // grows by the level just passed
    std::optional<RewardQueue::Together>
        giftsWait_;  // of events that ended meanwhile: the level's gains come first
};

}  // namespace game
