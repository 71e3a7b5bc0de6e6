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

using namespace platform;

class MoreStarControl : public Component {
    COMPONENT(MoreStarControl, Component)
  public:
    void onStart() override;
    void updateChestStatus();
    void AwardChestControlOpen();  // gives what is in the next one; tells it while there are too few stars
    void OpenStarRankingDlg();

  private:
    void showLevels();
    void fitLevels();

    Ref<Object> chest_, StarRed_;
    Ref<ClipPlayer> ChestAnim_;
    Ref<Text> StarRedText_, starSliderText_, collectAllText_, GetAllStarText_;
    Ref<Slider> starSlider_;
    Ref<Object> levels_, rows_;
    Ref<PreviewBubble> goods_;
    Ref<Object> starRankingGo_;  // none without a server
    Ref<Text> starRankText_;
};

// One of those levels.
class MoreStarLevelBtnControl : public Component {
    COMPONENT(MoreStarLevelBtnControl, Component)
  public:
    void SetInfo(int star, int level);
    void LevelBtnClick();  // as the level's own button

  private:
    Ref<Image> diffcultImage_;
    Ref<DigitText> LevelNum_;
    Ref<Object> Star1_, Star2_;
    int level_ = 0;
};

}  // namespace game
