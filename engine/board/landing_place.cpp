#include "engine/board/landing_place.h"

#include "engine/board/level.h"
#include "engine/core/hooks.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

LandingPlace::LandingPlace(Level& level, KwVector2Int cell)
    : cell_(cell),
      piece_(level.GetJewel(cell.x, cell.y, true)),
      number_(++KwMapData::Instance().ejectIndex),
      generation_(KwMapData::Instance().generation) {
    level.SetTrophyRejectFlag(cell.x, cell.y, true);
    if (!piece_) return;
    piece_->IsEjecting = true;
    piece_->EjectIndex = number_;
}

void LandingPlace::release() {
    const int number = std::exchange(number_, 0);
    Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    if (!number || !level || generation_ != KwMapData::Instance().generation) return;
    level->SetTrophyRejectFlag(cell_.x, cell_.y, false);
    // A piece that was cleared meanwhile is another one now.
    if (piece_ && piece_->EjectIndex == number) piece_->IsEjecting = false;
}

}  // namespace engine
