// A mole lives in a hole for the whole level. After a move of the player it may come up with a diamond or go
// down, by the chances of its cell. Hit while it is up, it loses the diamond; nothing ever breaks it.
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/ele_crate.h"
#include "platform/base/random.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

class EleMole : public EleCrate {
    COMPONENT(EleMole, EleCrate)
  public:
    Ref<ClipPlayer> anim;

    bool isUp() const { return !inHole_ && !outShow_; }
    void UpdateState();  // after a move
    void levelEndAnim(bool targetMet);

    void onStart() override;
    void OnHit(const BlockHit& hit) override;

  protected:
    HitRule hitRule() const override {
        return {.handsOn = false, .effectCountsOnce = false, .pauseAfter = HitRule::none};
    }
    void Init(const ItemConfBase* dynamic) override;

  private:
    bool alternates() const { return config_.inProbability == 100 && config_.outProbability == 100; }
    void In(bool hit);
    void Out();
    Sequence giveDiamond();
    Sequence show(float wait);

    EleMoleDynamicInfo config_;
    bool inHole_ = false, autoInHole_ = false;  // the second one is the turn of those that alternate
    int movedIn_ = -1;                          // KwMapData::visiableMoveCount
    bool targetEnough_ = false, outShow_ = false;
};

DESCRIBE(EleMole) { c.field("anim", &EleMole::anim); }

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

std::vector<EleMole*> moles() { return EleManager::Instance().all<EleMole>(GameEnum::itemType::MOLE); }

const MissileKind missiles({GameEnum::itemType::MOLE}, [](const EleBase& element) {
    return int(static_cast<const EleMole&>(element).isUp());
});

const TurnStep turn(
    TurnStep::Place::moles, [] { return !moles().empty(); },
    [](Component&) -> Sequence {
        for (EleMole* mole : moles()) mole->UpdateState();
        co_return;
    });

const ElementEvents events = {
    {"EVENT_MOLEDIAMOND_ENOUGH",
     [](LevelEventProcess&, const Payload&) {
         for (EleMole* mole : moles()) mole->levelEndAnim(true);
     }},
    {"EVENT_GAMEMANAGER_GAMEMODE_LEVELCLEARD_START",
     [](LevelEventProcess&, const Payload&) {
         for (EleMole* mole : moles()) mole->levelEndAnim(false);
     }},
};

}  // namespace

void EleMole::Init(const ItemConfBase* dynamic) {
    if (const auto* own = dynamic_cast<const EleMoleDynamicInfo*>(dynamic)) config_ = *own;
    inHole_ = autoInHole_ = config_.inital == 0;
    anim->play(inHole_ ? "hide" : "hide_out_raise");
}

// A level that goes on may have all its diamonds already.
void EleMole::onStart() {
    const auto* target = findValue(KwMapData::Instance().targetInfoDict, TargetType::MoleDiamond);
    if (target && target->IsComplete()) levelEndAnim(true);
}

void EleMole::UpdateState() {
    const int move = KwMapData::Instance().visiableMoveCount;
    if (targetEnough_ || std::exchange(movedIn_, move) == move) return;
    if (alternates()) {
        if (inHole_ == autoInHole_) inHole_ ? Out() : In(false);
        autoInHole_ = !autoInHole_;
        return;
    }
    const int drawn = Random::shared().range(1, 100);
    if (drawn <= (inHole_ ? config_.outProbability : config_.inProbability)) inHole_ ? Out() : In(false);
}

void EleMole::In(bool hit) {
    inHole_ = true;
    anim->play(hit ? "raise_hit" : "raise_in_hide");
    playSound("MoleIn", SoundWay::solo);
}

void EleMole::Out() {
    inHole_ = false;
    anim->play("hide_out_raise");
    playSound("MoleOut", SoundWay::solo);
}

void EleMole::OnHit(const BlockHit& hit) {
    if (Child) return EleCrate::OnHit(hit);  // what lies on it takes its hits
    using enum GameEnum::GameModes;
    const auto mode = KwMapData::Instance().gameMode();
    if (targetEnough_ || !TakesHit(hit) || mode == LevelCleared || mode == ShowTime) return;
    CreateHitEff(1);
    if (inHole_) {
        anim->play("hide_hit");
        return;
    }
    // It doesn't come up again in the same move.
    if (!alternates()) movedIn_ = KwMapData::Instance().visiableMoveCount;
    In(true);
    start(giveDiamond());
}

Sequence EleMole::giveDiamond() {
    constexpr float untilItLeaves = 0.1f;
    const SettleHold still;
    co_await seconds(untilItLeaves);
    bus().PushEvent("UPDATE_TARGET_NUMBER", &object(), TargetType::MoleDiamond);
    co_await nextFrame();
}

void EleMole::levelEndAnim(bool targetMet) {
    constexpr float untilTheLastHasFlown = 1.3f, atTheEnd = 0.5f;
    targetEnough_ = targetEnough_ || targetMet;
    if (!std::exchange(outShow_, true)) start(show(targetMet ? untilTheLastHasFlown : atTheEnd));
}

Sequence EleMole::show(float wait) {
    co_await seconds(wait);
    if (!inHole_) anim->play("raise_in_hide");
    co_await seconds(1);
    anim->play("hide_out_show");
}

}  // namespace game
