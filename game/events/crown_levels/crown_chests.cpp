#include <algorithm>

#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/events/crown_levels/crown_chests.h"
#include "tables/CrownGroupAward_generated.h"
#include "tables/LoopLevelAward_generated.h"

namespace game {

const CrownChestTable& CrownChestTable::instance() {
    static const CrownChestTable table = [] {
        CrownChestTable made;
        made.load(engine::TableFile::read("GameData/LoopLevelAward.data"));
        return made;
    }();
    return table;
}

void CrownChestTable::load(const engine::TableFile& file) {
    once_.clear();
    repeated_.clear();
    struct Row {
        bool repeated;
        CrownChestInfo info;
    };
    for (Row& row : file.rows<LoopLevelAwardListFlatBuf>([](const LoopLevelAwardFlatBuf& row) {
             return Row{
                 row.ConfigType() != 0,
                 {int(row.CrownCount()), engine::tableAwards(row, LoopLevelAwardFlatBuf::VT_AWARD1ID, 3)}};
         }))
        (row.repeated ? repeated_ : once_).push_back(std::move(row.info));
    for (auto* series : {&once_, &repeated_})
        std::ranges::stable_sort(*series, {}, &CrownChestInfo::crownCount);
}

CrownChest CrownChestTable::find(int crownCount) const {
    int before = 0;
    const auto next = [&](const std::vector<CrownChestInfo>& series, int begin) {
        for (const CrownChestInfo& chest : series) {
            const int at = begin + chest.crownCount;
            if (crownCount < at) return CrownChest{before, at - before, chest.awards};
            before = at;
        }
        return CrownChest{before};
    };
    const CrownChest chest = next(once_, 0);
    const int length = repeated_.empty() ? 0 : repeated_.back().crownCount;
    if (chest.crownsNeeded > 0 || length <= 0) return chest;
    const int begin = before + (crownCount - before) / length * length;
    before = begin;
    return next(repeated_, begin);
}

std::vector<CrownChest> CrownChestTable::chestsBetween(int start, int end) const {
    std::vector<CrownChest> chests;
    for (CrownChest next = find(start); next.crownsNeeded > 0 && next.crownsBefore + next.crownsNeeded <= end;
         next = find(next.crownsBefore + next.crownsNeeded))
        chests.push_back(next);
    return chests;
}

const std::vector<engine::GoodsItem>* crownGroupAward(int rank) {
    static const std::vector<std::vector<engine::GoodsItem>> table =
        engine::TableFile::read("GameData/CrownGroupAward.data")
            .rows<CrownGroupAwardListFlatBuf>([](const CrownGroupAwardFlatBuf& row) {
                return engine::tableAwards(row, CrownGroupAwardFlatBuf::VT_AWARD1ID, 1);
            });
    const auto* goods = rowAt(table, rank - 1);
    return goods && !goods->empty() ? goods : nullptr;
}

}  // namespace game
