// A letter box never breaks: each hit makes it give out a letter. Once the level has all that it asks for,
// every box closes. Boxes side by side stand on one base.
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/groups/common_base.h"
#include "game/obstacles/look_chance.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

class EleLetterBox : public EleCrate {
    COMPONENT(EleLetterBox, EleCrate)
  public:
    bool targetEnough = false;

    void Close();
    void onStart() override;
    void showBase() override;
    void OnHit(const BlockHit& hit) override;
    void OnTouch() override;

    Ref<ClipPlayer> Anim;
    Ref<Object> bottom;                    // its part of the base
    std::vector<Picture> wheat, wheatDie;  // its looks with letters and without; it has one of each

  protected:
    HitRule hitRule() const override {
        return {.handsOn = false, .effectCountsOnce = false, .pauseAfter = HitRule::none};
    }

  private:
    void showOneOf(const std::vector<Picture>& looks);
    Sequence giveLetter();
};

DESCRIBE(EleLetterBox) {
    using C = EleLetterBox;
    c.field("Anim", &C::Anim).field("bottom", &C::bottom);
    c.field("wheat", &C::wheat).field("wheatDie", &C::wheatDie);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

std::vector<EleLetterBox*> boxes() {
    return EleManager::Instance().all<EleLetterBox>(GameEnum::itemType::LETTERBOX);
}

const MissileKind missiles({GameEnum::itemType::LETTERBOX}, [](const EleBase& element) {
    return int(!static_cast<const EleLetterBox&>(element).targetEnough);
});

const ElementEvents events = {
    {"EVENT_TARGET_NUM_ENOUGH",
     [](LevelEventProcess&, const Payload& p) {
         if (p[0].as<TargetType>() != TargetType::Envelope) return;
         for (EleLetterBox* box : boxes()) box->Close();
     }},
};

}  // namespace

void EleLetterBox::showBase() {
    if (bottom) showCommonBase(*bottom, "letterBox", *this, boxes());
}

void EleLetterBox::onStart() {
    showBase();
    // A level that goes on may have all its letters already.
    const auto& targets = KwMapData::Instance().targetInfoDict;
    const auto target = targets.find(TargetType::Envelope);
    targetEnough = target != targets.end() && target->second.IsComplete();
    showOneOf(targetEnough ? wheatDie : wheat);
    if (Anim && !targetEnough) Anim->play("LetterBox_idle");
}

void EleLetterBox::showOneOf(const std::vector<Picture>& looks) {
    if (spriteRenderer_ && !looks.empty())
        spriteRenderer_->picture = looks[size_t(lookChance().range(0, int(looks.size())))];
}

void EleLetterBox::OnHit(const BlockHit& hit) {
    using enum GameEnum::GameModes;
    const auto mode = GameManager::current->GameMode();
    if (targetEnough || mode == LevelCleared || mode == ShowTime || !TakesHit(hit)) return;
    playSound("LetterBoxHitSound", SoundWay::solo);
    start(giveLetter());
}

Sequence EleLetterBox::giveLetter() {
    constexpr float untilItLeaves = 0.15f;
    const SettleHold still;
    if (Anim)
        Anim->play("LetterBox_hit", [this] {
            if (!targetEnough) Anim->play("LetterBox_idle");
        });
    co_await seconds(untilItLeaves);
    CreateHitEff(1);
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object(), false, "Envelope", 1);
}

void EleLetterBox::OnTouch() {
    EleCrate::OnTouch();
    if (targetEnough) return;
    playSound("LetterBoxHitSound", SoundWay::repeat);
    if (Anim) Anim->play("LetterBox_click", [this] { Anim->play("LetterBox_idle"); });
}

void EleLetterBox::Close() {
    if (std::exchange(targetEnough, true)) return;
    playSound("LetterBoxDieSound", SoundWay::solo);
    showOneOf(wheatDie);
    if (Anim) Anim->play("LetterBox_empty");
}

}  // namespace game
