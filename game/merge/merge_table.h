// What the things of the merge game look like, pay and bring (content/tables/game/MergeItem.tsv), and its
// chances (GameConfigFB.tsv).
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/goods_item.h"
#include "game/merge/merge_kinds.h"

namespace game {

struct MergeTable {
    struct Added {
        MergeDragItemType kind{};
        int count = 1;
    };
    struct Row {
        std::string picture;
        std::vector<engine::GoodsItem> goods;  // for its first making, or for a double tap
        std::vector<Added> adds;               // what making it brings along
        MergeDragItemType extra{};             // and what by chance, perhaps twice
        int weight = 0;                        // at the taps on the last thing
        // Of the extra, while only lower grades were made, and then. A second one has half of it.
        float extraChance = 0, extraChanceHigh = 0;
    };
    std::array<Row, mergeKinds> rows;
    int extraHighFrom = 0;                           // the first high grade
    float firstFromGrade4 = 1, firstFromGrade7 = 1;  // that a box throws Drag1 rather than Drag2

    int bubblePrice = 0, bubblePays = 0;  // coins that free what is in a bubble; for bursting it

    const Row& operator[](MergeDragItemType kind) const { return rows[size_t(kind)]; }
    // Of the whole game, when nothing is left.
    const std::vector<engine::GoodsItem>& lastGoods() const { return rows[0].goods; }
    static const MergeTable& shared();  // of the built content, read on first use
};

}  // namespace game
