// An eye in a rock, which only lines and bombs can harm. At anything else beside it, it shakes its lid. Some
// live in a pool and dive between two moves; nothing reaches them there.
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/play_clip.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;

class Eye : public EleCrate {
    COMPONENT(Eye, EleCrate)
  public:
    int UndergroundPre = 30;  // per cent of the moves after which it dives
    int UndergroundMax = 3;   // moves that it stays down

    bool dives() const { return itemConfig()->externdValue == 1; }
    void MoveSpread();

    void OnHit(const BlockHit& hit) override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

  private:
    bool allowHit() const { return movesBelow_ == 0; }

    double LastHitTime_ = -1;
    int movesBelow_ = 0;  // that are left
};

DESCRIBE(Eye) {
    c.field("UndergroundPre", &Eye::UndergroundPre).field("UndergroundMax", &Eye::UndergroundMax);
}

namespace {

constexpr std::string_view savedMoves = "movesBelow";

std::vector<Eye*> eyes() { return EleManager::Instance().all<Eye>(GameEnum::itemType::EYE); }

const TurnStep turn(
    TurnStep::Place::eyes, [] { return std::ranges::any_of(eyes(), &Eye::dives); },
    [](Component&) -> Sequence {
        for (Eye* eye : eyes()) eye->MoveSpread();
        co_return;
    });

}  // namespace

void Eye::OnHit(const BlockHit& hit) {
    constexpr double pause = 0.2;
    isDelaySetBlockNull = hit.delaySetBlcokNull;
    if (HitLives < 1) return;
    if (hit.powerup < 1) playClip(object(), allowHit() ? "EyeDontHit" : "EyeDontHitUnderground");
    const auto kind = GameEnum::powerUpType(hit.powerup);
    if (!allowHit() || (kind != GameEnum::powerUpType::LINE && kind != GameEnum::powerUpType::BOMB)) return;
    if (Child) return EleCrate::OnHit(hit);  // what lies on it takes its hits
    const double now = Clock::shared().now();
    if (now - LastHitTime_ < pause) return;
    LastHitTime_ = now;
    HitLives > 1 ? LoseLife() : BreakUp(-1);
}

// A step between two moves. Vines hold it above.
void Eye::MoveSpread() {
    if (!dives() || !inView()) return;
    if (movesBelow_ > 0) {
        if (--movesBelow_ > 0) return;
        playClip(object(), "EyeOntheground");
        playSound("EyeRiseSound", SoundWay::solo);
    } else if (!Child && Random::shared().range(0, 100) <= UndergroundPre) {
        movesBelow_ = UndergroundMax;
        playClip(object(), "EyeUnderground");
        playSound("EyeDiveSound", SoundWay::solo);
    }
}

SavedState Eye::GetStateData() const {
    SavedState state = EleCrate::GetStateData();
    if (dives()) state.set(savedMoves, movesBelow_);
    return state;
}

void Eye::SetStateData(const SavedState& state) {
    EleCrate::SetStateData(state);
    movesBelow_ = dives() ? std::clamp(state.getInt(savedMoves, 0), 0, UndergroundMax) : 0;
    if (movesBelow_ > 0) playClip(object(), "EyeUndergroundWait");
}

}  // namespace game
