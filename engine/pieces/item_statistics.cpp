#include "engine/pieces/item_statistics.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/jewel.h"
#include "items/randomJewel_type.h"
#include "items/redJewel_type.h"

namespace engine {

using GameEnum::ItemType;
using Kind = GameEnum::PowerUpType;

namespace {

int count(const ItemCounts& counts, ItemType kind, int value) {
    const auto found = counts.find(ItemStatistics::keyOf(kind, value));
    return found == counts.end() ? 0 : found->second;
}

void change(ItemCounts& counts, ItemType kind, int delta, int value) {
    int& number = counts[ItemStatistics::keyOf(kind, value)];
    number = std::max(number + delta, 0);
}

// The board is counted whenever pieces come in, therefore into an array.
int& onBoard(ItemType kind, int value) {
    const int key = ItemStatistics::keyOf(kind, value);
    return liveLevel().itemsOnBoard[size_t(key < 100 ? key : 100 + key / 100)];
}

}  // namespace

int ItemStatistics::keyOf(ItemType kind, int value) {
    const bool jewel = kind >= ItemTypes::redJewel && kind <= ItemTypes::randomJewel;
    if (!jewel) return int(kind) * 100;
    return value >= 1 ? value : int(kind) * 100;
}

int ItemStatistics::countOnBoard(ItemType kind, int value) { return onBoard(kind, value); }
int ItemStatistics::countInLevel(ItemType kind, int value) {
    return count(liveLevel().run.items, kind, value);
}
int ItemStatistics::countInAir(ItemType kind, int value) {
    return count(liveLevel().itemsInAir, kind, value);
}
void ItemStatistics::changeCountOnBoard(ItemType kind, int delta, int value) {
    onBoard(kind, value) += delta;
}
void ItemStatistics::changeCountInLevel(ItemType kind, int delta, int value) {
    change(liveLevel().run.items, kind, delta, value);
}
void ItemStatistics::changeCountInAir(ItemType kind, int delta, int value) {
    change(liveLevel().itemsInAir, kind, delta, value);
}

void ItemStatistics::countBoard() {
    liveLevel().itemsOnBoard.fill(0);
    for (int c = 0; c < liveBoard().columns; ++c)
        for (int r = 0; r < liveBoard().rows; ++r) {
            const Block* block = askBoard(&Board::blockAt, c, r);
            if (block) changeCountOnBoard(block->itemType, 1, 0);
            const Jewel* jewel = askPieces(&JewelPool::jewelAt, c, r);
            if (!jewel) continue;
            if (jewel->isColorBubble)
                changeCountOnBoard(ItemTypes::randomJewel, 1, int(Kind::bubble));
            else if (!jewel->itemConfig())
                continue;
            else if (!jewel->isPlainPiece())
                changeCountOnBoard(jewel->itemConfig()->itemType, 1, int(jewel->effectivePowerUp()));
        }
}

}  // namespace engine
