// The window of the roads of hard levels: a road with its three levels, the ghosts that guard them and the
// box at its end, and below it all roads to choose from. After a won level the ghost goes and the player's
// head moves on. HardLevelBtnGhostControl is the mark on the map that opens it.
#pragma once

#include "engine/core/event_system.h"
#include "game/events/hard_road/hard_levels.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

class HardLevelButtonControl : public Component {
    COMPONENT(HardLevelButtonControl, Component)
  public:
    enum class State { passed, current, locked };
    void Init(int level, int place, State state);
    void OpenLevelWin();

  private:
    Ref<Image> BtnPic_;
    Ref<Text> number_;
    std::vector<Ref<Object>> StarPic_;
    int levelId_ = 0;
    State state_{};
};

// One of the roads in the list.
class HardLevelMoreBoxBtnControl : public Component {
    COMPONENT(HardLevelMoreBoxBtnControl, Component)
  public:
    void SetInfo(const HardLevelConf& road, bool chosen);
    void Click();

  private:
    const HardLevelConf* road_ = nullptr;
    Ref<Image> ground_, box_;
    Ref<Text> id_;
    Ref<Object> ClosedObj_, PassedObj_;
};

class HardLevelControl : public Component {
    COMPONENT(HardLevelControl, Component)
  public:
    static constexpr std::string_view window = "UI/LevelMap/HardLevel/HardLevel";
    // With `isFirst` from before the level that was just won.
    static void open(const HardLevelConf& road, bool isFirst);
    void Init(const HardLevelConf& road, bool isFirst);
    bool isMoving() const { return moving_.running(); }  // on this road; others wait
    void GetGiftBtn();

  private:
    void showList();
    void show(int passed);
    Sequence RoadMove(int index);

    SequenceHandle moving_;
    const HardLevelConf* hardLevel_ = nullptr;
    Ref<Text> id_;
    std::vector<Ref<HardLevelButtonControl>> LevelBtnList_;
    std::vector<Ref<Slider>> RoadPic_;
    std::vector<Ref<Object>> GhostPic_;
    Ref<Object> HeadPic_, GiftItem_, ready_;  // the player's head, what is in the box, a light behind it
    Ref<Object> roads_;                       // the list
    Ref<Image> GiftBox_;
};

class HardLevelBtnGhostControl : public Component {
    COMPONENT(HardLevelBtnGhostControl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }
    void Init(const HardLevelConf& road);
    void OpenWin();

  private:
    static const engine::EventTable<HardLevelBtnGhostControl> events;

    const HardLevelConf* hardLevel_ = nullptr;
    std::vector<Ref<Object>> GhostPic_;
    Ref<Image> box_;
    Ref<Object> ready_;
};

}  // namespace game
