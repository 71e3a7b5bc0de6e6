#include "game/events/crown_levels/loop_level_awards.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "tables/CrownGroupAward_generated.h"
#include "tables/LoopLevelAward_generated.h"

namespace game {

const LoopLevelAwardTable& LoopLevelAwardTable::instance() {
    static const LoopLevelAwardTable table = [] {
        LoopLevelAwardTable made;
        made.load(engine::TableFile::read("GameData/LoopLevelAward.data"));
        return made;
    }();
    return table;
}

void LoopLevelAwardTable::load(const engine::TableFile& file) {
    once_.clear();
    repeated_.clear();
    struct Row {
        bool repeated;
        LoopLevelAwardInfo info;
    };
    for (Row& row : file.rows<LoopLevelAwardListFlatBuf>([](const LoopLevelAwardFlatBuf& row) {
             return Row{
                 row.ConfigType() != 0,
                 {int(row.CrownCount()), engine::tableAwards(row, LoopLevelAwardFlatBuf::VT_AWARD1ID, 3)}};
         }))
        (row.repeated ? repeated_ : once_).push_back(std::move(row.info));
    for (auto* series : {&once_, &repeated_})
        std::ranges::stable_sort(*series, {}, &LoopLevelAwardInfo::crownCount);
}

LoopLevelAwardInfoEx LoopLevelAwardTable::find(int crownCount) const {
    int before = 0;
    const auto next = [&](const std::vector<LoopLevelAwardInfo>& series, int begin) {
        for (const LoopLevelAwardInfo& chest : series) {
            const int at = begin + chest.crownCount;
            if (crownCount < at) return LoopLevelAwardInfoEx{before, at - before, chest.awardItems};
            before = at;
        }
        return LoopLevelAwardInfoEx{before};
    };
    const LoopLevelAwardInfoEx chest = next(once_, 0);
    const int length = repeated_.empty() ? 0 : repeated_.back().crownCount;
    if (chest.needCrowCount > 0 || length <= 0) return chest;
    const int begin = before + (crownCount - before) / length * length;
    before = begin;
    return next(repeated_, begin);
}

std::vector<LoopLevelAwardInfoEx> LoopLevelAwardTable::chestsBetween(int start, int end) const {
    std::vector<LoopLevelAwardInfoEx> chests;
    for (LoopLevelAwardInfoEx next = find(start);
         next.needCrowCount > 0 && next.startCrownCount + next.needCrowCount <= end;
         next = find(next.startCrownCount + next.needCrowCount))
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
