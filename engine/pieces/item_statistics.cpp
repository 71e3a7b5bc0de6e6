#include "engine/pieces/item_statistics.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/board_state.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/jewel.h"

namespace engine {

using GameEnum::ItemType;
using Kind = GameEnum::PowerUpType;

int ItemStatistics::keyOf(ItemType t, int value) {
    const bool jewel = t >= ItemType::RED_JEWEL && t <= ItemType::RANDOM_COLOR;
    if (!jewel) return int(t) * 100;
    return value >= 1 ? value : int(t) * 100;
}

int ItemStatistics::count(const Counts& counts, ItemType t, int value) {
    const auto found = counts.find(keyOf(t, value));
    return found == counts.end() ? 0 : found->second;
}

void ItemStatistics::change(Counts& counts, ItemType t, int delta, int value) {
    int& number = counts[keyOf(t, value)];
    number = std::max(number + delta, 0);
}

void ItemStatistics::countBoard() {
    dataInMap.fill(0);
    const BoardState& map = BoardState::instance();
    for (int c = 0; c < map.columns; ++c)
        for (int r = 0; r < map.rows; ++r) {
            const Block* block = askLevel(&Level::blockAt, c, r);
            if (block) changeCountInMap(block->itemType, 1, 0);
            const Jewel* jewel = askPieces(&JewelPool::jewelAt, c, r, false);
            if (!jewel) continue;
            if (jewel->isColorBubble)
                changeCountInMap(ItemType::RANDOM_COLOR, 1, int(Kind::CHANGE_COLOR));
            else if (!jewel->itemConfig())
                continue;
            else if (!jewel->isNormal())
                changeCountInMap(jewel->itemConfig()->itemType, 1, int(jewel->effectivePowerUp()));
        }
}

void ItemStatistics::clear() {
    dataInGame.clear();
    dataInCache.clear();
}

void ItemStatistics::addPowerUp(Jewel& jewel) {
    if (!jewel.canBeTapped()) return;
    removePowerUp(jewel);
    special[size_t(jewel.powerUp())].push_back(&jewel);
}

void ItemStatistics::removePowerUp(Jewel& jewel) {
    if (jewel.canBeTapped()) std::erase(special[size_t(jewel.powerUp())], Ref<Jewel>(&jewel));
}

void ItemStatistics::clearPowerUps() {
    for (auto& list : special) list.clear();
}

}  // namespace engine
