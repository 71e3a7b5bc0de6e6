#include "game/obstacles/falling/ele_drop_lives.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"

namespace game {

using namespace engine;
using enum GameEnum::itemType;

DESCRIBE(EleDropLives) { c.field("LifeSounds", &EleDropLives::LifeSounds_); }

namespace {

int livesLeft(const EleBase& element) {
    const auto* one = dynamic_cast<const EleDropLives*>(&element);
    return one ? one->lives() : 0;
}

const MissileKind missiles({PUMPKIN, BearCookie, HAWAIINUT, WEDDINGRING, CLOUNDJAR, ARMOR_PENGUIN,
                            CRYSTAL_STONE},
                           livesLeft);

// A target already asks for the last one.
template <GameEnum::TargetType target>
int workOf(const EleBase& element) {
    return livesLeft(element) - KwMapData::Instance().CheckTarget(target);
}
using enum GameEnum::TargetType;
const RemainingWork pumpkins({PUMPKIN}, workOf<Pumpkin>);
const RemainingWork nuts({HAWAIINUT}, workOf<HawaiiNut>);
const RemainingWork penguins({ARMOR_PENGUIN}, workOf<ArmorPenguin>);
const RemainingWork rings({WEDDINGRING}, livesLeft);

}  // namespace

void EleDropLives::setLives(int lives) {
    lives_ = lives;
    EleDropBlock::OnHitPointChange(lives);
}

void EleDropLives::OnSetHitPoint(int points, bool beHit, const BeHitInfo&) {
    if (points > 0 && !beHit && itemConfig()) setLives(std::max(1, itemConfig()->externdValue));
}

bool EleDropLives::CanBeHit(const BeHitInfo&, int mortalStrikeIndex) {
    if (lives_ < 1) return false;
    setLives(mortalStrikeIndex == -1 ? lives_ - 1 : 0);
    if (!LifeSounds_.empty())
        playSound(LifeSounds_[std::min(size_t(lives_), LifeSounds_.size() - 1)], SoundWay::solo);
    if (lives_ > 0) burst(), PlayAni("Hit");
    lifeLost();
    return lives_ == 0;
}

SavedState EleDropLives::GetStateData() const {
    SavedState state = EleDropBlock::GetStateData();
    state.set("lives", lives_);
    return state;
}

// The base comes first: with the hit points it sets all lives anew.
void EleDropLives::SetStateData(const SavedState& state) {
    EleDropBlock::SetStateData(state);
    setLives(std::clamp(state.getInt("lives", lives_), 1, lives_));
}

}  // namespace game
