// The calendar of live events (content/tables/game/Switch.tsv), day by day and level by level: a player meets
// one event after the other, and never many at once.
#include <gmock/gmock.h>

#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "game/live/event_period.h"
#include "platform/base/log.h"
#include "platform/storage/files.h"

using namespace game;
using engine::GameEnum::SwitchType;
using platform::DateTime;

namespace {

constexpr int mostAtOnce = 4;

// These are there every day, whatever the calendar says.
constexpr SwitchType everyDay[] = {
    SwitchType::dailyCheckIn,  SwitchType::starAward,     SwitchType::luckySpin, SwitchType::upgrade,
    SwitchType::dailyTask,     SwitchType::FailShop,      SwitchType::Merge,     SwitchType::GoldLevel,
    SwitchType::goldenPigCoin, SwitchType::superWindMill, SwitchType::moonAward, SwitchType::loopLevel};
// These rest while there is a festival (game/events/sales.h).
constexpr SwitchType sales[] = {SwitchType::catFishing, SwitchType::discountGiftPack,
                                SwitchType::superTreasure, SwitchType::EndlessTreasure,
                                SwitchType::midYearDiscountPack};

template <size_t count>
bool isOneOf(const SwitchType (&list)[count], const SwitchInfo& row) {
    return std::ranges::find(list, row.event) != std::end(list);
}
bool isFestival(const SwitchInfo& row) { return int(row.event) >= 100 && int(row.event) < 200; }

class Calendar : public testing::Test {
  protected:
    Calendar() {
        platform::Files::shared().setApplicationFolder(JEWELS_DATA);
        table_.load(engine::TableFile::read("GameData/Switch.data"));
        for (int type = 0; type < 300; ++type)
            if (const SwitchInfo* row = table_.find(SwitchType(type)); row && row->isOn) rows_.push_back(row);
        EXPECT_GT(rows_.size(), 20u);
    }

    // At worst: what has periods of the player's own has just begun one.
    static bool isOpen(const SwitchInfo& row, DateTime day, bool server = true) {
        const bool needsIt = row.event == SwitchType::turtleRace || row.event == SwitchType::GoldenCupRace;
        return (server || !needsIt) &&
               EventPeriod::isInTime(row, {.registered = day, .began = day}, day, server);
    }
    template <class Visit>
    static void eachDay(Visit visit) {
        constexpr int days = 2 * 366;
        for (int day = 0; day < days; ++day) visit(DateTime::of(2026, 12, 1, 12).addSeconds(day * 86400.0));
    }

    SwitchTable table_;
    std::vector<const SwitchInfo*> rows_;
};

}  // namespace

TEST_F(Calendar, HasAFewEventsOnAnyDayAndAtAnyLevel) {
    eachDay([&](DateTime day) {
        std::vector<const SwitchInfo*> open;
        for (const SwitchInfo* row : rows_)
            if (!isOneOf(everyDay, *row) && isOpen(*row, day)) open.push_back(row);
        if (std::ranges::any_of(open, [](auto* row) { return isFestival(*row); }))
            std::erase_if(open, [](auto* row) { return isOneOf(sales, *row); });
        for (const SwitchInfo* last : open) {  // levels at which another one has opened
            std::string names;
            int count = 0;
            for (const SwitchInfo* row : open) {
                const int level = last->minLevel;
                if (row->minLevel > level || (row->maxLevel != 0 && row->maxLevel < level)) continue;
                names += platform::concat(" ", engine::enumName(row->event));
                ++count;
            }
            EXPECT_LE(count, mostAtOnce) << day.text() << ", level " << last->minLevel << ":" << names;
        }
    });
}

TEST_F(Calendar, HasTwoEventsToPlayForEachDay) {
    for (const bool server : {true, false})
        eachDay([&](DateTime day) {
            const auto isPlayedFor = [&](const SwitchInfo* row) {
                return !isOneOf(everyDay, *row) && !isOneOf(sales, *row) && !isFestival(*row) &&
                       row->event != SwitchType::season && isOpen(*row, day, server);
            };
            EXPECT_EQ(std::ranges::count_if(rows_, isPlayedFor), 2)
                << day.text() << (server ? "" : " without a server");
        });
}

TEST_F(Calendar, OpensOneAfterTheOther) {
    std::map<int, SwitchType> opened;
    for (const SwitchInfo* row : rows_) {
        const bool hasButton = row->event != SwitchType::upgrade && row->event != SwitchType::FailShop;
        if (!hasButton || isFestival(*row)) continue;
        const auto [before, isNew] = opened.emplace(row->minLevel, row->event);
        EXPECT_TRUE(isNew) << engine::enumName(row->event) << " opens with "
                           << engine::enumName(before->second);
        EXPECT_LE(row->minLevel, 100) << engine::enumName(row->event);
    }
}

TEST_F(Calendar, HasDaysForEachEvent) {
    for (const SwitchInfo* row : rows_) {
        int days = 0;
        eachDay([&](DateTime day) { days += isOpen(*row, day); });
        EXPECT_GT(days, 0) << engine::enumName(row->event) << " never comes";
    }
}
