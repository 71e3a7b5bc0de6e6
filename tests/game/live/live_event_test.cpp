// Live events on the map: when their buttons show, and when they begin anew.
#include "game/live/live_event.h"

#include "engine/core/feature.h"
#include "game/config/feature_table.h"
#include "game/config/tables.h"
#include "game/live/event_trials.h"
#include "game/ui/open_windows.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/scene/templates.h"
#include "platform/storage/json.h"
#include "platform/storage/settings.h"
#include "tables/Switch_generated.h"
#include "tests/engine/made_table.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::Feature;

namespace {

int begun, prizes;

}  // namespace

class LiveEvents : public StartedGame {
  protected:
    LiveEvents() {
        begun = prizes = 0;
        player().hasPlayed = 1;
        makeTemplate("test/race", "<object name='race'><Popup/></object>");
        Clock::shared().useFixed(DateTime::of(2024, 1, 1, 12));  // a Monday
    }
    ~LiveEvents() override {
        Tables::instance().featureTable.load(engine::TableFile::read("GameData/Switch.data"));
    }

    static void openAt(const char* weekdays, int minLevel) {
        MadeTable<SwitchListFlatBuf> table;
        const auto days = table.text(weekdays);
        table.row([&](auto& row) {
            row.add_ActivityID(int(Feature::Geocaching));
            row.add_Switch(1);
            row.add_MinLev(uint16_t(minLevel));
            row.add_TimeType(9);
            row.add_StartTime(days);
        });
        Tables::instance().featureTable.load(table.file());
    }
    bool buttonShows() {
        loadScene("LevelMap 1");
        runFrames(3);
        return EventColumns::current->button(Feature::Geocaching);
    }

    const LiveEvent race{
        Feature::Geocaching,
        {.button = {.window = "test/race", .picture = "coin", .waiting = [] { return prizes; }},
         .opensItself = LiveEvent::atFirstLevel<Feature::Geocaching>,
         .newPeriod = [] { ++begun, prizes = 0; }}};
};

TEST_F(LiveEvents, BeginOnceAWeekAndStayForTheirPrizes) {
    openAt("1,2", 5);
    player().openedLevel = 4;
    EXPECT_FALSE(buttonShows());
    EXPECT_EQ(begun, 0);
    player().openedLevel = 5;
    EXPECT_TRUE(buttonShows());
    EXPECT_TRUE(buttonShows());
    EXPECT_EQ(begun, 1);
    prizes = 2;
    Clock::shared().moveWallClock(3 * 86400);
    EXPECT_TRUE(buttonShows()) << "there is something to take";
    prizes = 0;
    EXPECT_FALSE(buttonShows());
    EXPECT_EQ(begun, 1);
    Clock::shared().moveWallClock(4 * 86400);
    EXPECT_TRUE(buttonShows());
    EXPECT_EQ(begun, 2);
    for (const int days : {-70, 70}) {
        Clock::shared().moveWallClock(days * 86400);
        EXPECT_TRUE(buttonShows());
        EXPECT_EQ(begun, 2) << "the clock was behind";
    }
}

// Whatever the table says about it, and whatever it lacks.
TEST_F(LiveEvents, TellOfThemselvesAtTheirFirstLevel) {
    openAt("1,2", 5);
    using enum LiveEvent::Moment;
    player().openedLevel = 4;
    EXPECT_FALSE(race.opensAt(level));
    player().openedLevel = 5;
    EXPECT_TRUE(race.opensAt(level));
    EXPECT_FALSE(race.opensAt(launch));
    player().openedLevel = 6;
    EXPECT_FALSE(race.opensAt(level));
}

TEST_F(LiveEvents, AllDoWhatTestersSay) {
    const TestAds ads;
    const SilentStore store;
    player().openedLevel = 70;
    loadScene("LevelMap 1");
    runSeconds(1);
    for (const LiveEvent* event : LiveEvent::all()) {
        if (!Templates::shared().exists(Template(event->record.button.window)))
            continue;  // a festival to come
        SCOPED_TRACE(engine::enumName(event->event));
        for (const char* word : {"reset", "on", "give", "open", "next", "end", "auto", "reset"}) {
            const bool can = EventTrials::act(event->event, word, 2);
            EXPECT_EQ(can, std::string_view(word) != "give" || event->record.give) << word;
            runSeconds(1);
            if (std::string_view(word) == "open") EXPECT_FALSE(OpenWindows::instance().isEmpty());
            for (Popup* window : findComponents<Popup>()) destroyNow(&window->object());
        }
    }
}

// Whatever two levels have changed for an event is there again, after he has begun anew.
TEST_F(LiveEvents, ComeBackWithTheKeptPlayer) {
    const SilentStore store;
    player().openedLevel = 70;
    const auto stored = [] {
        Json all = Json::object();
        Settings::shared().copyTo(all, "");
        return all;
    };
    for (const LiveEvent* event : LiveEvent::all()) {
        if (!event->record.give) continue;
        SCOPED_TRACE(engine::enumName(event->event));
        EventTrials::act(event->event, "on");
        const Json before = stored();
        EventTrials::act(event->event, "give", 2);
        const Json kept = stored(), record = player().toRecord();
        player().startAnew();
        player().restore(record);
        const Json back = stored();
        for (const auto& [key, value] : kept.items())
            if (!before.contains(key) || before[key] != value)
                EXPECT_EQ(back.value(key, Json()), value) << key;
    }
}

TEST_F(LiveEvents, ShowToTestersOnAnyDay) {
    openAt("5", 50);
    EXPECT_FALSE(buttonShows());
    const auto act = [](const char* word) {
        EXPECT_TRUE(EventTrials::act(Feature::Geocaching, word)) << word;
    };
    act("on");
    EXPECT_TRUE(buttonShows());
    act("next");
    EXPECT_EQ(begun, 1);
    prizes = 2;
    act("end");
    EXPECT_EQ(begun, 2) << "what is left is given";
    prizes = 1;  // that a new period has from its start
    EXPECT_FALSE(buttonShows());
    EXPECT_EQ(begun, 2) << "once";
    act("auto");
    EXPECT_FALSE(buttonShows());
    EXPECT_FALSE(EventTrials::act(Feature::Geocaching, "give")) << "levels bring it nothing";
}
