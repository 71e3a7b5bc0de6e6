// The window of the chests for stars (OpenMap::starChests): how many stars the next one needs, and the
// levels that lack some. It opens on the map and over the result of a level; there it has no levels.
#pragma once

#include "game/ui/goods/preview_bubble.h"
#include "platform/drawing/digit_text.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/slider.h"

namespace game {

class StarAwardWindow : public Component {
    COMPONENT(StarAwardWindow, Component)
  public:
    void onStart() override;
    void updateChestStatus();
    void openChest();  // gives what is in the next one; tells it while there are too few stars
    void openStarRanking();

  private:
    void showLevels();
    void fitLevels();

    Ref<Object> chest_, chestMark_;
    Ref<ClipPlayer> chestClip_;
    Ref<Text> chestCountText_, starSliderText_, collectAllText_, allStarsText_;
    Ref<Slider> starSlider_;
    Ref<Object> levels_, rows_;
    Ref<PreviewBubble> goods_;
    Ref<Object> ranking_;  // none without a server
    Ref<Text> starRankText_;
};

// One of those levels.
class StarLevelButton : public Component {
    COMPONENT(StarLevelButton, Component)
  public:
    void show(int star, int level);
    void openLevelStart();  // as the level's own button

  private:
    Ref<Image> difficultyImage_;
    Ref<DigitText> levelNum_;
    Ref<Object> star1_, star2_;
    int level_ = 0;
};

}  // namespace game
