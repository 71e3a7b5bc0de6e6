#include "game/config/daily_conf.h"

#include <algorithm>
#include <array>

#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/DailyCheckIn_generated.h"
#include "tables/FreeGift_generated.h"
#include "tables/LuckySpin_generated.h"

namespace game {

using engine::tableAwards;
using namespace platform;

namespace {

// How often each number from 0 to 99 is drawn: it should be once.
class Shares {
  public:
    explicit Shares(std::string_view file) : file_(file) {}
    ~Shares() {
        for (size_t number = 0; number < drawn_.size(); ++number)
            if (drawn_[number] != 1)
                contentFault(file_, 0, concat(drawn_[number], " rows have the number ", number));
    }
    void add(int from, int end) {
        for (int number = std::max(from, 0); number < std::min(end, 100); ++number) ++drawn_[size_t(number)];
    }

  private:
    std::string_view file_;
    std::array<int, 100> drawn_{};
};

// Nothing where there is content without a game.
template <class Table>
Table read(std::string_view file) {
    Table table;
    if (Files::shared().hasApplicationFile(file)) table.Load(engine::TableFile::read(file));
    return table;
}

const ContentCheck wheel([](std::span<const WrittenField>) {
    constexpr std::string_view file = "tables/game/LuckySpin.tsv";
    const LuckySpinConfMan table = read<LuckySpinConfMan>("GameData/LuckySpin.data");
    if (!table.dayAward()) return;
    Shares shares(file);
    for (int pos = 1; pos <= LuckySpinConfMan::sectorCount; ++pos)
        if (const LuckySpinConf* row = table.sector(pos); row && !row->awardInfo.empty())
            shares.add(row->ProbStart, row->ProtEnd);
        else
            contentFault(file, 0, concat("sector ", pos, " has no award"));
});

const ContentCheck freeGift([](std::span<const WrittenField>) {
    const FreeGiftConfMan table = read<FreeGiftConfMan>("GameData/FreeGift.data");
    if (table.rows().empty()) return;
    Shares shares("tables/game/FreeGift.tsv");
    for (const FreeGiftInfo& row : table.rows()) shares.add(row.Section1, row.Section2);
});

}  // namespace

void DailyCheckInConfMan::Load(const engine::TableFile& file) {
    _dailyDict = keyedRows(file.rows<DailyCheckInListFlatBuf>([](const DailyCheckInFlatBuf& row) {
        return DailyAwardInfo{row.Day(), tableAwards(row, DailyCheckInFlatBuf::VT_AWARD1ID, 5), row.Streak()};
    }),
                           &DailyAwardInfo::day);
}

const DailyAwardInfo* DailyCheckInConfMan::GetInfo(int day) const {
    return engine::findValue(_dailyDict, day);
}

void LuckySpinConfMan::Load(const engine::TableFile& file) {
    _dict = file.rows<LuckySpinListFlatBuf>([](const LuckySpinFlatBuf& row) {
        return LuckySpinConf{row.Pos(), row.ProbStart(), row.ProtEnd(),
                             tableAwards(row, LuckySpinFlatBuf::VT_AWARD1ID, 3), row.AwardLevel()};
    });
}

const LuckySpinConf* LuckySpinConfMan::sector(int pos) const {
    const auto found = std::ranges::find(_dict, pos, &LuckySpinConf::Pos);
    return found == _dict.end() ? nullptr : &*found;
}

const LuckySpinConf* LuckySpinConfMan::ofLevel(int level) const {
    const auto found = std::ranges::find(_dict, level, &LuckySpinConf::AwardLevel);
    return level < 1 || found == _dict.end() ? nullptr : &*found;
}

const LuckySpinConf* LuckySpinConfMan::drawn(int number) const {
    const LuckySpinConf* last = sector(1);
    for (int pos = 1; pos <= sectorCount; ++pos)
        if (const LuckySpinConf* row = sector(pos); row && row->ProbStart <= number && number < row->ProtEnd)
            last = row;
    return last;
}

const LuckySpinConf* LuckySpinConfMan::dayAward() const { return _dict.empty() ? nullptr : &_dict.back(); }

void FreeGiftConfMan::Load(const engine::TableFile& file) {
    _dict = file.rows<FreeGiftListFlatBuf>([](const FreeGiftFlatBuf& row) {
        FreeGiftInfo info{row.Section1(), row.Section2(), ""};
        for (const engine::GameItemConf& good : tableAwards(row, FreeGiftFlatBuf::VT_AWARD1ID, 3))
            info.text += concat(info.text.empty() ? "" : ":", good.id, "#", good.num, "#", good.minute);
        return info;
    });
}

const FreeGiftInfo* FreeGiftConfMan::drawn(int number) const {
    const auto found = std::ranges::find_if(
        _dict, [number](const FreeGiftInfo& row) { return row.Section1 <= number && number < row.Section2; });
    return found == _dict.end() ? nullptr : &*found;
}

}  // namespace game
