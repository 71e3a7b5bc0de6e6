#include "engine/board/ele_cover_base.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(EleCoverBase) {}

void EleCoverBase::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    LaidEle::Init(c, r, std::move(pItemConfig));
    col = c, row = r;
    KwMapData::Instance().SetEleCoverBaseAtLocation(c, r, this);
    RestoreStateData();
}

void EleCoverBase::RestoreStateData() {
    if (!_itemConfig) return;
    HitLives = std::max(1, _itemConfig->saveData.getInt("HitLives", HitLives));
    _itemConfig->saveData.clear();
}

SavedState EleCoverBase::GetStateData() const { return {{"HitLives", HitLives}}; }

void EleCoverBase::OnTouch() { EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2); }

void EleCoverBase::OnHit(bool) { IsButterflyAttack = false; }

void EleCoverBase::BeDestroy() { KwMapData::Instance().SetEleCoverBaseAtLocation(col, row, nullptr); }

}  // namespace engine
