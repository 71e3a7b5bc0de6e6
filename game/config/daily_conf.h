// What comes back every day: the sign-in (game/DailyCheckIn.tsv), the lucky wheel (game/LuckySpin.tsv) and
// the gift for a video (game/FreeGift.tsv).
#pragma once

#include <string>
#include <vector>

#include "engine/core/game_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct DailyAwardInfo {
    int day;
    std::vector<engine::GameItemConf> awardItemList;
    int streakCoins;  // for so many days without a gap
};

class DailyCheckInConfMan {
  public:
    void Load(const engine::TableFile& file);
    const DailyAwardInfo* GetInfo(int day) const;

  private:
    engine::OrderedMap<int, DailyAwardInfo> _dailyDict;
};

struct LuckySpinConf {
    int Pos, ProbStart, ProtEnd;
    std::vector<engine::GameItemConf> awardInfo;
    int AwardLevel;  // of the map, which carries this prize; 0 for none
};

class LuckySpinConfMan {
  public:
    void Load(const engine::TableFile& file);

    static constexpr int sectorCount = 8;
    const LuckySpinConf* sector(int pos) const;     // from 1
    const LuckySpinConf* ofLevel(int level) const;  // none for most
    // By a number from 0 to 99; the first one where none has it.
    const LuckySpinConf* drawn(int number) const;
    const LuckySpinConf* dayAward() const;  // the last row

  private:
    std::vector<LuckySpinConf> _dict;
};

struct FreeGiftInfo {
    int Section1, Section2;
    std::string text;  // its goods, as GameItem reads them, joined by ':'
};

class FreeGiftConfMan {
  public:
    void Load(const engine::TableFile& file);
    const FreeGiftInfo* drawn(int number) const;  // by a number from 0 to 99
    const std::vector<FreeGiftInfo>& rows() const { return _dict; }

  private:
    std::vector<FreeGiftInfo> _dict;
};

}  // namespace game
