// Torches can't be hit, but each has a switch somewhere on the board, and one hit there puts it out for good.
// The two bear the same sign. A level can have all its switches begin under a chain or a lock.
#include <algorithm>

#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/ele_manager.h"
#include "game/obstacles/fire/ele_fire.h"
#include "game/obstacles/play_clip.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

namespace {

// What the level calls the pair, as its element keeps it in the save.
constexpr std::string_view savedCode = "dynameicV1";
constexpr std::string_view savedLock = "lock";  // the hits that a switch's chain and lock still take

void showSign(const Ref<SpriteRenderer>& sign, int code) {
    constexpr int signs = 4;
    if (sign) sign->picture = Picture(concat("torchSign", std::max(0, code - 1) % signs + 1));
}

}  // namespace

class EleTorch : public EleFire {
    COMPONENT(EleTorch, EleFire)
  public:
    int Code = 0;
    bool IsOn = true;

    void TurnOff();

    Kind kind() const override { return FastSpread ? Kind::bigTorch : Kind::torch; }
    bool isOn() const override { return IsOn; }
    void OnHit(const BlockHit&) override {}
    void OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int dynamicValue = -1) override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

    Ref<Object> TorchOverlay, Smoke;  // burning, and out
    Ref<SpriteRenderer> sign;

  private:
    void show();
};

class EleTorchSwitch : public EleCrate {
    COMPONENT(EleTorchSwitch, EleCrate)
  public:
    int Code = 0;
    bool isSolved = false;  // turned off: it does no more

    void OnHit(const BlockHit& hit) override;
    void OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int dynamicValue = -1) override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

    Template ChainPrefab, ChainLockPrefab;  // by the level's KwMapData::switchLock
    Ref<ClipPlayer> lever;                  // with the clips "TurnOff" and "Off"
    Ref<SpriteRenderer> sign;

  protected:
    void Init(const ItemConfBase* dynamic) override;
    HitRule hitRule() const override {
        return {.ropesProtect = false, .beside = HitRule::Beside::always, .pauseAfter = HitRule::none};
    }

  private:
    Sequence TurnOff();
};

DESCRIBE(EleTorch) {
    using C = EleTorch;
    c.field("TorchOverlay", &C::TorchOverlay).field("Smoke", &C::Smoke).field("sign", &C::sign);
}

DESCRIBE(EleTorchSwitch) {
    using C = EleTorchSwitch;
    c.field("lever", &C::lever).field("sign", &C::sign);
    c.field("ChainPrefab", &C::ChainPrefab).field("ChainLockPrefab", &C::ChainLockPrefab);
}

// --- torches ---

void EleTorch::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int dynamicValue) {
    EleFire::OnItemGetBlock(config, type, dynamicValue);
    Code = dynamicValue;
    showSign(sign, Code);
    show();
}

void EleTorch::TurnOff() {
    IsOn = false;
    show();
    StartAgain();
    playSound("FireHitSound");
}

void EleTorch::show() {
    if (TorchOverlay) TorchOverlay->setActive(IsOn);
    if (Smoke) Smoke->setActive(!IsOn);
}

SavedState EleTorch::GetStateData() const {
    SavedState state = EleFire::GetStateData();
    state.set(savedCode, Code);
    state.set("IsOn", IsOn);
    return state;
}

void EleTorch::SetStateData(const SavedState& state) {
    IsOn = state.getBool("IsOn", true);
    show();
    EleFire::SetStateData(state);
}

// --- their switches ---

void EleTorchSwitch::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int dynamicValue) {
    EleCrate::OnItemGetBlock(config, type, dynamicValue);
    Code = dynamicValue;
    showSign(sign, Code);
}

void EleTorchSwitch::Init(const ItemConfBase*) {
    const int lock = KwMapData::Instance().switchLock;
    if (lock != 1 && lock != 2) return;
    const Object* chain = clone(lock == 1 ? ChainPrefab : ChainLockPrefab, &object());
    if (chain) AddCirrus(chain->get<EleCrate>(), 1);
}

void EleTorchSwitch::OnHit(const BlockHit& hit) {
    // Taught moves count as well; what goes off after the last one doesn't.
    const GameEnum::GameModes mode = KwMapData::Instance().gameMode();
    if (isSolved || (mode != GameEnum::GameModes::Play && mode != GameEnum::GameModes::Hint)) return;
    if (!TakesHit(hit)) return;
    isSolved = true;
    playHitSound();
    start(TurnOff());
}

Sequence EleTorchSwitch::TurnOff() {
    const SettleHold still;
    if (lever) {
        lever->play("TurnOff");
        co_await seconds(lever->length("TurnOff"));
    }
    const auto torches = EleManager::Instance().all<EleTorch>(itemType::FIREBASKET);
    const auto own = std::ranges::find(torches.rbegin(), torches.rend(), Code, &EleTorch::Code);
    if (own != torches.rend()) (*own)->TurnOff();
}

SavedState EleTorchSwitch::GetStateData() const {
    SavedState state = EleCrate::GetStateData();
    state.set(savedCode, Code);
    state.set("isSolved", isSolved);
    if (Child) state.set(savedLock, Child->hitsLeft());
    return state;
}

void EleTorchSwitch::SetStateData(const SavedState& state) {
    isSolved = state.getBool("isSolved", false);
    keepVines(state.getInt(savedLock, 0));
    if (isSolved && lever) lever->play("Off");
}

}  // namespace game
