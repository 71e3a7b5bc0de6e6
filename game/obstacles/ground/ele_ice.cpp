#include "game/obstacles/ground/ele_ice.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

DESCRIBE(EleIce) { c.field("MainPic", &EleIce::MainPic_).field("HitSprites", &EleIce::HitSprites_); }

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

const MissileKind missiles(
    {GameEnum::itemType::ICE},
    [](const EleBase& element) { return static_cast<const UnderGroundEle&>(element).HitLives; },
    MissileTier::ground);

const RemainingWork overPenguins({GameEnum::itemType::ICE}, [](const EleBase&) {
    return int(KwMapData::Instance().IsLevelType(TargetType::Penguin));
});

}  // namespace

void EleIce::SetStateData(const SavedState& state) { SetLayers(state.getInt("HitLives", itemConfig()->lev)); }

void EleIce::SetLayers(int layers) {
    HitLives = std::clamp(layers, 1, mostLayers);
    if (MainPic_ && !HitSprites_.empty())
        MainPic_->picture = HitSprites_[std::min(size_t(HitLives), HitSprites_.size()) - 1];
}

void EleIce::OnHit(Kw_Jewel*, int) {
    if (IsGone()) return;
    EngineAssetManager::Instance().ShowEffect("iceBreak", object().position());
    playSound(HitLives > 1 ? "IceShellBreakSound" : "IceBreakSound");
    if (HitLives > 1)
        SetLayers(HitLives - 1);
    else
        melt();
    bus().PushEvent("EVENT_LEVEL_UPDATE_ICE", column, row);
}

void EleIce::melt() {
    LeaveGround();
    CountedTarget::Update(TargetType::Ice);
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object(), false, "GrassEjected", 1);
    bus().PushSynchronizationEvent("EVENT_CHECK_PENGUIN", column, row);
}

void EleIce::GetEleTargetNumAndType(int& targetNum, TargetType& targetType) const {
    targetNum = HitLives, targetType = TargetType::Penguin;
}

}  // namespace game
