// A bed with four moles. Each hit drives one into its hole, but after a move without a hit one comes up
// again, and the target takes it back.
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/large/ele_large.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

class EleMoleBox : public EleLarge {
    COMPONENT(EleMoleBox, EleLarge)
  public:
    void OnProcessAuto();  // after each move of the player

  protected:
    HitRule hitRule() const override {
        HitRule rule = EleLarge::hitRule();
        rule.pauseFor = HitRule::all;
        return rule;
    }
    void lifeLost(const BlockHit&) override {
        hitInThisMove_ = true;
        count(1);
    }

  private:
    static void count(int moles) {
        EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_DIRECT_DX",
                                                         GameEnum::TargetType::MoleBox, moles);
    }

    bool hitInThisMove_ = false;
};

DESCRIBE(EleMoleBox) {}

void EleMoleBox::OnProcessAuto() {
    if (std::exchange(hitInThisMove_, false) || HitLives >= itemConfig()->lev) return;
    SetLives(HitLives + 1);
    if (size_t(HitLives) <= parts_.size()) playClip(*parts_[size_t(HitLives) - 1], "Come");
    playSound("MoleOut", SoundWay::solo);
    count(-1);
}

static const TurnStep turn(
    TurnStep::Place::moleBoxes,
    [] { return !EleManager::Instance().all<EleMoleBox>(itemType::MOLEBOX).empty(); },
    [](Component&) -> Sequence {
        for (EleMoleBox* box : EleManager::Instance().all<EleMoleBox>(itemType::MOLEBOX))
            box->OnProcessAuto();
        co_return;
    });

}  // namespace game
