// The calendar of live events (content/tables/game/Switch.tsv), day by day and level by level: a player meets
// one event after the other, and never many at once.
#include <gmock/gmock.h>

#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "game/live/event_period.h"
#include "platform/base/log.h"

using namespace game;
using engine::GameEnum::switchType;
using platform::DateTime;

namespace {

constexpr int mostAtOnce = 4;

// These are there every day, whatever the calendar says.
constexpr switchType everyDay[] = {
    switchType::dailyCheckIn,  switchType::starAward,     switchType::luckySpin, switchType::upgrade,
    switchType::dailyTask,     switchType::FailShop,      switchType::Merge,     switchType::GoldLevel,
    switchType::goldenPigCoin, switchType::superWindMill, switchType::moonAward, switchType::loopLevel};
// These rest while there is a festival (game/events/sales.h).
constexpr switchType sales[] = {switchType::catFishing, switchType::discountGiftPack,
                                switchType::superTreasure, switchType::EndlessTreasure,
                                switchType::midYearDiscountPack};

template <size_t count>
bool isOneOf(const switchType (&list)[count], const SwitchInfo& row) {
    return std::ranges::find(list, row.ActivityID) != std::end(list);
}
bool isFestival(const SwitchInfo& row) { return int(row.ActivityID) >= 100 && int(row.ActivityID) < 200; }

class Calendar : public testing::Test {
  protected:
    Calendar() {
        table_.Load(engine::TableFile::read("GameData/Switch.data"));
        for (int type = 0; type < 300; ++type)
            if (const SwitchInfo* row = table_.GetInfo(switchType(type)); row && row->Switch)
                rows_.push_back(row);
    }

    // At worst: what has periods of the player's own has just begun one.
    static bool isOpen(const SwitchInfo& row, DateTime day) {
        return EventPeriod::isInTime(row, {.registered = day, .began = day}, day);
    }
    template <class Visit>
    static void eachDay(Visit visit) {
        constexpr int days = 2 * 366;
        for (int day = 0; day < days; ++day) visit(DateTime::of(2026, 12, 1, 12).addSeconds(day * 86400.0));
    }

    SwitchConfMan table_;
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
                const int level = last->MinLev;
                if (row->MinLev > level || (row->MaxLev != 0 && row->MaxLev < level)) continue;
                names += platform::concat(" ", engine::enumName(row->ActivityID));
                ++count;
            }
            EXPECT_LE(count, mostAtOnce) << day.text() << ", level " << last->MinLev << ":" << names;
        }
    });
}

TEST_F(Calendar, OpensOneAfterTheOther) {
    std::map<int, switchType> opened;
    for (const SwitchInfo* row : rows_) {
        const bool hasButton =
            row->ActivityID != switchType::upgrade && row->ActivityID != switchType::FailShop;
        if (!hasButton || isFestival(*row)) continue;
        const auto [before, isNew] = opened.emplace(row->MinLev, row->ActivityID);
        EXPECT_TRUE(isNew) << engine::enumName(row->ActivityID) << " opens with "
                           << engine::enumName(before->second);
        EXPECT_LE(row->MinLev, 100) << engine::enumName(row->ActivityID);
    }
}

TEST_F(Calendar, HasDaysForEachEvent) {
    for (const SwitchInfo* row : rows_) {
        int days = 0;
        eachDay([&](DateTime day) { days += isOpen(*row, day); });
        EXPECT_GT(days, 0) << engine::enumName(row->ActivityID) << " never comes";
    }
}
