#include "game/obstacles/ele_drop_block.h"

#include "engine/core/engine_asset_manager.h"
#include "game/boosters/missile_kind.h"

namespace game {

using engine::EventSystem;

DESCRIBE(EleDropBlock) {
    using C = EleDropBlock;
    c.field("AllowNeighborHit", &C::AllowNeighborHit);
    c.field("HitSprites", &C::HitSprites_).field("spriteRenderer", &C::spriteRenderer_);
    c.field("hitEffName", &C::hitEffName_).field("HitSound", &C::HitSound_);
}

namespace {

const MissileKind missiles({engine::GameEnum::itemType::DROPBLOCK}, [](const engine::EleBase& element) {
    return static_cast<const engine::Kw_Jewel&>(element).hitPoints();
});

}  // namespace

void EleDropBlock::OnHitPointChange(int lives) {
    if (lives > 0 && lives <= int(HitSprites_.size()) && spriteRenderer_)
        spriteRenderer_->picture = HitSprites_[size_t(lives) - 1];
}

void EleDropBlock::OnHitCallBack(int, const engine::BeHitInfo&) {
    if (!HitSound_.empty()) EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", HitSound_);
    if (hitPoints() == 0) return;
    burst();
    PlayAni("Hit");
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
    Object* shards = hitEffName_.empty()
                         ? nullptr
                         : engine::EngineAssetManager::Instance().GetGameObject(hitEffName_, true);
    if (!shards) return;
    shards->setPosition(object().position());
    shards->setActive(true);
}

}  // namespace game
