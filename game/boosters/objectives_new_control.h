// The window before a level: its goals and stars, the boosters to begin with, and "Play".
// KwGameData::CurrentLevel says which level; whoever opens the window may give it a category before its first
// frame. Closed inside a level's scene it leads back to the map.
#pragma once

#include "engine/board/level_target_info.h"
#include "game/boosters/props_icon.h"
#include "game/hud/fruit_counter.h"
#include "game/ui/item_info_control.h"

namespace game {

// What it shows of a level.
struct LevelStartView {
    static constexpr size_t mostTargets = 4;

    std::string title;
    engine::GameEnum::levelDifficulty difficulty{};
    int stars = 0;  // that the player has in it
    std::vector<engine::LevelTargetInfo> targets;
    bool againstTime = false;
    bool showGuideHand = false;  // players of the first levels are shown what to press

    static LevelStartView of(int level, engine::GameEnum::levelCategory category);
};

class ObjectivesNewControl : public Component {
    COMPONENT(ObjectivesNewControl, Component)
  public:
    void SetLevelCategory(engine::GameEnum::levelCategory category) { levelCategory_ = category; }
    // After a lost level "Play" says "Try again".
    void UpdateStartBtnText();
    void PlayGameClick();

    void onCreate() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<ObjectivesNewControl> events;
    void show(const LevelStartView& view);
    void showTip(engine::GameEnum::propsType type);
    void takeBoosters() const;
    void leave();

    engine::GameEnum::levelCategory levelCategory_{};
    Ref<Text> LevelNumberText_, startBtnText1_;
    std::vector<Ref<Object>> Stars_;
    std::vector<Ref<FruitCounter>> TargetList_;
    std::vector<Ref<PropsIcon>> icons_;  // line, missiles or bomb, windmill
    Ref<Object> Hard_, VeryHard_, AgainstTime_;
    Ref<Object> GuideHand_, InfiniteLifeObj_;
    Ref<ItemInfoControl> ItemInfoObj_;
};

}  // namespace game
