// The window that offers a gold level (UI/Events/GoldLevelTip): that of the day, which closes with its event,
// or one that a building has brought ("EVENT_GOLDLEVEL_TIP").
#pragma once

#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class GoldLevelTip : public Component {
    COMPONENT(GoldLevelTip, Component)
  public:
    static constexpr std::string_view window = "UI/Events/GoldLevelTip";
    static void OpenGoldLevelTip(int level);  // of a building

    void onStart() override;
    void onUpdate() override;
    void OnBtnPlay();

  private:
    int goldLevel_ = 0;  // 0 for that of the day
    Ref<Object> playBtn_, nextTimeBtn_;
    Ref<Text> nextTimeText_;
    int shownSecond_ = -2;
};

}  // namespace game
