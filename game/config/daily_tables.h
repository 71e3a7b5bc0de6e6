// What comes back every day: the sign-in (game/DailyCheckIn.tsv), the lucky wheel (game/LuckySpin.tsv) and
// the gift for a video (game/FreeGift.tsv).
#pragma once

#include <string>
#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct DailyAwardInfo {
    int day;
    std::vector<engine::GoodsItem> awards;
    int streakCoins;  // for so many days without a gap
};

class DailyCheckInTable {
  public:
    void load(const engine::TableFile& file);
    const DailyAwardInfo* find(int day) const;

  private:
    engine::OrderedMap<int, DailyAwardInfo> rows_;
};

struct LuckySpinInfo {
    int sector, numberFrom, numberTo;
    std::vector<engine::GoodsItem> awards;
    int awardLevel;  // of the map, which carries this prize; 0 for none
};

class LuckySpinTable {
  public:
    void load(const engine::TableFile& file);

    static constexpr int sectorCount = 8;
    const LuckySpinInfo* sector(int pos) const;     // from 1
    const LuckySpinInfo* ofLevel(int level) const;  // none for most
    // By a number from 0 to 99; the first one where none has it.
    const LuckySpinInfo* drawn(int number) const;
    const LuckySpinInfo* dayAward() const;  // the last row

  private:
    std::vector<LuckySpinInfo> rows_;
};

struct FreeGiftInfo {
    int numberFrom, numberTo;
    std::vector<engine::GoodsItem> goods;
};

class FreeGiftTable {
  public:
    void load(const engine::TableFile& file);
    const FreeGiftInfo* drawn(int number) const;  // by a number from 0 to 99
    const std::vector<FreeGiftInfo>& rows() const { return rows_; }

  private:
    std::vector<FreeGiftInfo> rows_;
};

}  // namespace game
