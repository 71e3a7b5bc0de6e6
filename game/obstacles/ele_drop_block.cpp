#include "game/obstacles/ele_drop_block.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/missile_kind.h"
#include "game/obstacles/fly_target.h"

namespace game {

using engine::EventSystem;

DESCRIBE(EleDropBlock) {
    using C = EleDropBlock;
    c.field("AllowNeighborHit", &C::AllowNeighborHit).field("Swappable", &C::Swappable);
    c.field("HitSprites", &C::HitSprites_).field("spriteRenderer", &C::spriteRenderer_);
    c.field("hitEffName", &C::hitEffName_).field("HitSound", &C::HitSound_);
    c.field("TargetName", &C::TargetName_).field("CollectName", &C::CollectName_);
    c.field("CollectSound", &C::CollectSound_).field("dieSecond", &C::dieSecond_);
    c.field("Leaving", &C::Leaving_);
}

namespace {

using enum engine::GameEnum::itemType;

int hitPointsOf(const engine::EleBase& element) {
    return static_cast<const engine::Kw_Jewel&>(element).hitPoints();
}
int atMostOne(const engine::EleBase& element) { return std::min(1, hitPointsOf(element)); }

const MissileKind missiles({DROPBLOCK, ROCKMINE}, hitPointsOf);
const MissileKind once({CABBAGE, GOLD}, atMostOne);

}  // namespace

void EleDropBlock::OnHitPointChange(int lives) {
    if (lives > 0 && lives <= int(HitSprites_.size()) && spriteRenderer_)
        spriteRenderer_->picture = HitSprites_[size_t(lives) - 1];
}

void EleDropBlock::OnHitCallBack(int, const engine::BeHitInfo&) {
    if (!HitSound_.empty()) engine::playSound(HitSound_, engine::SoundWay::solo);
    if (hitPoints() == 0) return;
    burst();
    PlayAni("Hit");
}

void EleDropBlock::OnDestroyCallBack() {
    burst();
    for (const Ref<Object>& part : Leaving_) FlyTarget::send(part.get());
    if (!CollectName_.empty()) start(count());
}

Sequence EleDropBlock::count() {
    const engine::SettleHold still;
    if (dieSecond_ > 0) co_await seconds(dieSecond_);
    engine::EventSystem& bus = engine::EventSystem::Instance();
    if (!CollectSound_.empty()) engine::playSound(CollectSound_, engine::SoundWay::repeat);
    bus.PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object(), false, CollectName_, 1);
}

engine::SavedState EleDropBlock::GetStateData() const {
    engine::SavedState state = Kw_Jewel::GetStateData();
    state.set("hitPoints", hitPoints());
    return state;
}

void EleDropBlock::SetStateData(const engine::SavedState& state) {
    Kw_Jewel::SetStateData(state);
    SetHitPoint(std::clamp(state.getInt("hitPoints", hitPoints()), 1, std::max(1, hitPoints())), false);
}

void EleDropBlock::burst() const {
    if (!hitEffName_.empty())
        engine::EngineAssetManager::Instance().ShowEffect(hitEffName_, object().position());
}

}  // namespace game
