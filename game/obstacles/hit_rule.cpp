#include "game/obstacles/hit_rule.h"

#include <algorithm>

#include "engine/core/power_up_type.h"

namespace game {

using engine::BlockHit;

HitRule::Kinds HitRule::kindOf(const BlockHit& hit) {
    if (hit.blowIndex != -1) return blows;
    if (hit.neighborHit) return matches;
    return hit.effectIndex != -1 ? effects : ofItsCell;
}

bool HitMemory::Recent::has(int number) const { return std::ranges::find(last_, number) != last_.end(); }
void HitMemory::Recent::add(int number) { last_[next_++ % last_.size()] = number; }

bool HitMemory::lets(const HitRule& rule, const BlockHit& hit) const {
    if (rule.blowCountsOnce && hit.blowIndex != -1 && blows_.has(hit.blowIndex)) return false;
    if (rule.effectCountsOnce && hit.effectIndex != -1 && effects_.has(hit.effectIndex)) return false;
    const bool missile = hit.powerUp == engine::GameEnum::PowerUpType::missile;
    return pause_ <= 0 || !(rule.pauseFor & HitRule::kindOf(hit)) || (missile && !rule.missilesWait);
}

void HitMemory::note(const HitRule& rule, const BlockHit& hit, float pause) {
    beginPause(rule, hit, pause);
    if (hit.blowIndex != -1) blows_.add(hit.blowIndex);
    if (hit.effectIndex != -1) effects_.add(hit.effectIndex);
}

void HitMemory::beginPause(const HitRule& rule, const BlockHit& hit, float pause) {
    if (rule.pauseAfter & HitRule::kindOf(hit)) pause_ = pause;
}

}  // namespace game
