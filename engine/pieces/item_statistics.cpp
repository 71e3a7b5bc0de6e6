#include "engine/pieces/item_statistics.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

using GameEnum::itemType;
using Kind = GameEnum::powerUpType;

int ItemStatistics::GetKey(itemType t, int value) {
    const bool jewel = t >= itemType::RED_JEWEL && t <= itemType::RANDOM_COLOR;
    if (!jewel) return int(t) * 100;
    return value >= 1 ? value : int(t) * 100;
}

int ItemStatistics::count(const Counts& counts, itemType t, int value) {
    const auto found = counts.find(GetKey(t, value));
    return found == counts.end() ? 0 : found->second;
}

void ItemStatistics::change(Counts& counts, itemType t, int delta, int value) {
    int& number = counts[GetKey(t, value)];
    number = std::max(number + delta, 0);
}

void ItemStatistics::SetMapData() {
    dataInMap.fill(0);
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = 0; r < map.row; ++r) {
            const Block* block = askLevel(&Level::GetBlockAtLocation, c, r);
            if (block) ChangeMapCount(block->itemType, 1, 0);
            const Kw_Jewel* jewel = askPieces(&PoolManager::GetJewelAtCoordination, c, r, false);
            if (!jewel) continue;
            if (jewel->IsRandom)
                ChangeMapCount(itemType::RANDOM_COLOR, 1, int(Kind::CHANGE_COLOR));
            else if (!jewel->itemConfig())
                continue;
            else if (!jewel->isNormal())
                ChangeMapCount(jewel->itemConfig()->itemType, 1, int(jewel->GetJewelPowerUp()));
        }
}

void ItemStatistics::Clear() {
    DataInGame.clear();
    dataInCache.clear();
}

bool ItemStatistics::IsSpecialJewel(const Kw_Jewel& jewel) {
    const Kind kind = jewel.powerUpType();
    return kind == Kind::LINE || kind == Kind::BOMB || kind == Kind::MISSILE || kind == Kind::WIND_MILL;
}

void ItemStatistics::AddSpecialItemToList(Kw_Jewel& jewel) {
    if (!IsSpecialJewel(jewel)) return;
    RemoveSpecialItemFromList(jewel);
    special[size_t(jewel.PowerUp())].push_back(&jewel);
}

void ItemStatistics::RemoveSpecialItemFromList(Kw_Jewel& jewel) {
    if (IsSpecialJewel(jewel)) std::erase(special[size_t(jewel.PowerUp())], Ref<Kw_Jewel>(&jewel));
}

void ItemStatistics::ClearSpecialItem() {
    for (auto& list : special) list.clear();
}

}  // namespace engine
