// The calendar of live events (content/tables/game/Switch.tsv), day by day and level by level: a player meets
// one event after the other, and never many at once.
#include <gmock/gmock.h>

#include "engine/core/feature.h"
#include "engine/core/table_file.h"
#include "game/live/event_period.h"
#include "platform/base/log.h"
#include "platform/storage/files.h"

using namespace game;
using engine::GameEnum::Feature;
using platform::DateTime;

namespace {

constexpr int mostAtOnce = 4;

// These are there every day, whatever the calendar says.
constexpr Feature everyDay[] = {Feature::dailyCheckIn,  Feature::starAward, Feature::luckySpin,
                                Feature::upgrade,       Feature::dailyTask, Feature::FailShop,
                                Feature::Merge,         Feature::GoldLevel, Feature::goldenPigCoin,
                                Feature::superWindMill, Feature::moonAward, Feature::loopLevel};
// These rest while there is a festival (game/events/sales.h).
constexpr Feature sales[] = {Feature::catFishing, Feature::discountGiftPack, Feature::superTreasure,
                             Feature::EndlessTreasure, Feature::midYearDiscountPack};

template <size_t count>
bool isOneOf(const Feature (&list)[count], const FeatureInfo& row) {
    return std::ranges::find(list, row.event) != std::end(list);
}
bool isFestival(const FeatureInfo& row) { return int(row.event) >= 100 && int(row.event) < 200; }

class Calendar : public testing::Test {
  protected:
    Calendar() {
        platform::Files::shared().setApplicationFolder(JEWELS_DATA);
        table_.load(engine::TableFile::read("GameData/Switch.data"));
        for (int type = 0; type < 300; ++type)
            if (const FeatureInfo* row = table_.find(Feature(type)); row && row->isOn) rows_.push_back(row);
        EXPECT_GT(rows_.size(), 20u);
    }

    // At worst: what has periods of the player's own has just begun one.
    static bool isOpen(const FeatureInfo& row, DateTime day, bool server = true) {
        const bool needsIt = row.event == Feature::turtleRace || row.event == Feature::GoldenCupRace;
        return (server || !needsIt) &&
               EventPeriod::isInTime(row, {.registered = day, .began = day}, day, server);
    }
    // Up to the first one with a fault, which most others share.
    template <class Visit>
    static void eachDay(Visit visit) {
        constexpr int days = 2 * 366;
        for (int day = 0; day < days && !HasFailure(); ++day)
            visit(DateTime::of(2026, 12, 1, 12).addSeconds(day * 86400.0));
    }

    FeatureTable table_;
    std::vector<const FeatureInfo*> rows_;
};

}  // namespace

TEST_F(Calendar, HasAFewEventsOnAnyDayAndAtAnyLevel) {
    eachDay([&](DateTime day) {
        std::vector<const FeatureInfo*> open;
        for (const FeatureInfo* row : rows_)
            if (!isOneOf(everyDay, *row) && isOpen(*row, day)) open.push_back(row);
        if (std::ranges::any_of(open, [](auto* row) { return isFestival(*row); }))
            std::erase_if(open, [](auto* row) { return isOneOf(sales, *row); });
        for (const FeatureInfo* last : open) {  // levels at which another one has opened
            std::string names;
            int count = 0;
            for (const FeatureInfo* row : open) {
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
            const auto isPlayedFor = [&](const FeatureInfo* row) {
                return !isOneOf(everyDay, *row) && !isOneOf(sales, *row) && !isFestival(*row) &&
                       row->event != Feature::season && isOpen(*row, day, server);
            };
            EXPECT_EQ(std::ranges::count_if(rows_, isPlayedFor), 2)
                << day.text() << (server ? "" : " without a server");
        });
}

TEST_F(Calendar, OpensOneAfterTheOther) {
    std::map<int, Feature> opened;
    for (const FeatureInfo* row : rows_) {
        const bool hasButton = row->event != Feature::upgrade && row->event != Feature::FailShop;
        if (!hasButton || isFestival(*row)) continue;
        const auto [before, isNew] = opened.emplace(row->minLevel, row->event);
        EXPECT_TRUE(isNew) << engine::enumName(row->event) << " opens with "
                           << engine::enumName(before->second);
        EXPECT_LE(row->minLevel, 100) << engine::enumName(row->event);
    }
}

TEST_F(Calendar, HasDaysForEachEvent) {
    std::string missing;
    for (const FeatureInfo* row : rows_) {
        int days = 0;
        eachDay([&](DateTime day) { days += isOpen(*row, day); });
        if (days == 0) missing += platform::concat(" ", engine::enumName(row->event));
    }
    EXPECT_EQ(missing, "") << "never come";
}
