// The boosters below the board. A tap on one arms it: everything but the board grows dark and the next tap on
// the board uses it (KwMapData::activeBooster tells the controller which one). Shuffling needs no aim.
#pragma once

#include "engine/core/event_system.h"
#include "game/ui/goods/item_info_control.h"
#include "game/ui/goods/props_icon.h"
#include "platform/ui/pointer.h"

namespace game {

class BoosterBar : public Component {
    COMPONENT(BoosterBar, Component)
  public:
    static inline Ref<BoosterBar> current;

    const std::string& ActiveBooster() const;
    // The only one that a running tutorial lets the player use; none once that has happened.
    std::string AllowedBooster;
    static std::string_view nameOf(engine::GameEnum::propsType type);
    // "Lightening", "HVHit", "Glove" or "Storm"; the armed one is put back.
    void ActivateBooster(std::string_view boosterName);
    // `UseItem` is the one that was just used, "hammer" or "HVHit", whose effect goes on.
    void CancelBoosters(std::string_view UseItem = {});
    PropsIcon* GetBoosterDigitsButton(engine::GameEnum::propsType type) const;
    // The hammer that waits over its button while it is armed; none otherwise.
    Object* pooledThunderbolt_Up() const { return hammer_.get(); }

    void MaskBeClick(Vec2 screen);

    void onCreate() override;
    void onUpdate() override;  // whatever ends the level or holds it up puts the armed one back
    void onDestroy() override;

  private:
    static const engine::EventTable<BoosterBar> events;
    void use(engine::GameEnum::propsType type);
    void showTip(const PropsIcon& icon);
    void showAward(engine::GameEnum::propsType type, int count);  // it flies to its button
    void openMask(const PropsIcon& icon);
    void closeMask();
    Sequence shuffle();

    std::vector<Ref<PropsIcon>> icons_;
    Ref<Object> MaskBgObj_;
    Ref<Text> ItemInfo_;
    Ref<Image> ItemIcon_;
    Ref<ItemInfoControl> ItemInfoObj_;
    Ref<Object> hammer_;
    std::vector<Ref<Component>> holes_;  // in the dark
    SequenceHandle shuffling_;
};

// On the dark around the board.
class HeaderMaskCtrl : public PointerTarget {
    COMPONENT(HeaderMaskCtrl, PointerTarget)
  public:
    bool onPress(const PointerEvent&) override { return true; }
    void onClick(const PointerEvent& event) override;
};

}  // namespace game
