// An eye in a rock, which only lines and bombs can harm. At anything else it shakes its lid. Some live in a
// pool and dive between two moves; nothing reaches them there.
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/crate.h"
#include "game/obstacles/play_clip.h"
#include "items/eye_type.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;

class Eye : public Crate {
    COMPONENT(Eye, Crate)
  public:
    int diveChance = 30;  // per cent of the moves after which it dives
    int diveMoves = 3;    // moves that it stays down

    bool dives() const { return itemConfig()->variant == 1; }
    void diveOrRise();

    void onHit(const BlockHit& hit) override;
    SavedState stateData() const override;
    void readState(const SavedState& state) override;

  private:
    bool allowHit() const { return movesBelow_ == 0; }

    double lastHitTime_ = -1;
    int movesBelow_ = 0;  // that are left
};

DESCRIBE(Eye) { c.field("diveChance", &Eye::diveChance).field("diveMoves", &Eye::diveMoves); }

namespace {

constexpr std::string_view savedMoves = "movesBelow";

std::vector<Eye*> eyes() { return Elements::live().all<Eye>(ItemTypes::eye); }

const TurnStep turn(
    TurnStep::Place::eyes, [] { return std::ranges::any_of(eyes(), &Eye::dives); },
    [](Component&) -> Sequence {
        for (Eye* eye : eyes()) eye->diveOrRise();
        co_return;
    });

}  // namespace

void Eye::onHit(const BlockHit& hit) {
    constexpr double pause = 0.2;
    leavesCellLater = hit.leavesCellLater;
    if (livesLeft < 1) return;
    using enum GameEnum::PowerUpType;
    const bool harms = hit.powerUp == line || hit.powerUp == bomb;
    if (!allowHit()) {
        if (!harms) playClip(object(), "RefuseBelow");
        return;
    }
    if (!harms) return refuseMatch(object());
    if (child) return Crate::onHit(hit);  // what lies on it takes its hits
    const double now = Clock::shared().now();
    if (now - lastHitTime_ < pause) return;
    lastHitTime_ = now;
    livesLeft > 1 ? loseLife() : breakUp(-1);
}

// A step between two moves. Vines hold it above.
void Eye::diveOrRise() {
    if (!dives() || !inView()) return;
    if (movesBelow_ > 0) {
        if (--movesBelow_ > 0) return;
        playClip(object(), "EyeOntheground");
        playSound("EyeRiseSound", SoundWay::solo);
    } else if (!child && Random::shared().range(0, 100) <= diveChance) {
        movesBelow_ = diveMoves;
        playClip(object(), "EyeUnderground");
        playSound("EyeDiveSound", SoundWay::solo);
    }
}

SavedState Eye::stateData() const {
    SavedState state = Crate::stateData();
    if (dives()) state.set(savedMoves, movesBelow_);
    return state;
}

void Eye::readState(const SavedState& state) {
    Crate::readState(state);
    movesBelow_ = dives() ? std::clamp(state.getInt(savedMoves, 0), 0, diveMoves) : 0;
    if (movesBelow_ > 0) playClip(object(), "EyeUndergroundWait");
}

}  // namespace game
