// The boosters below the board. A tap on one arms it: everything but the board grows dark and the next tap on
// the board uses it (LiveLevel::activeBooster tells the controller which one). Shuffling needs no aim.
#pragma once

#include "engine/core/event_system.h"
#include "game/ui/goods/booster_button.h"
#include "game/ui/goods/booster_tip.h"
#include "platform/ui/pointer.h"

namespace game {

class BoosterBar : public Component {
    COMPONENT(BoosterBar, Component)
  public:
    static inline Ref<BoosterBar> current;

    engine::Booster activeBooster() const;
    // The only one that a running tutorial lets the player use; none once that has happened.
    engine::Booster allowedBooster{};
    static engine::Booster boosterOf(engine::GameEnum::GoodsType type);
    // The armed one is put back.
    void activateBooster(engine::Booster booster);
    // `usedBooster` is the one that was just used, whose effect goes on.
    void cancelBoosters(engine::Booster usedBooster = {});
    BoosterButton* buttonOf(engine::GameEnum::GoodsType type) const;
    // The hammer that waits over its button while it is armed; none otherwise.
    Object* hammer() const { return hammer_.get(); }

    void cancelOutsideBoard(Vec2 screen);

    void onCreate() override;
    void onUpdate() override;  // whatever ends the level or holds it up puts the armed one back

  private:
    void use(engine::GameEnum::GoodsType type);
    void showTip(const BoosterButton& icon);
    void showAward(engine::GameEnum::GoodsType type, int count);  // it flies to its button
    void placeHammer();
    void openMask(const BoosterButton& icon);
    void closeMask();
    Sequence shuffle();

    std::vector<Ref<BoosterButton>> icons_;
    Ref<Object> darkness_;
    Ref<Text> descriptionText_;
    Ref<Image> itemIcon_;
    Ref<BoosterTip> boosterInfo_;
    Ref<Object> hammer_;
    std::vector<Ref<Component>> holes_;  // in the dark
    SequenceHandle shuffling_;
};

// On the dark around the board.
class BoosterBarMask : public PointerTarget {
    COMPONENT(BoosterBarMask, PointerTarget)
  public:
    bool onPress(const PointerEvent&) override { return true; }
    void onClick(const PointerEvent& event) override;
};

}  // namespace game
