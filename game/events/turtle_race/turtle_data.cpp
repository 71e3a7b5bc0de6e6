#include "game/events/turtle_race/turtle_data.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "engine/core/table_file.h"
#include "game/events/server_races.h"
#include "game/live/live_event.h"
#include "game/player/usage_reports.h"
#include "platform/base/log.h"
#include "platform/services/device.h"
#include "platform/storage/settings.h"
#include "tables/TurtleContest_generated.h"

namespace game {

using engine::GameEnum::Feature;

namespace {

constexpr int winners = 3;

TurtleData& race() { return TurtleData::instance(); }

std::string shownKey(size_t lane) { return platform::concat("Turtle", lane); }

void openWindow() {
    ServerRaces::open(race().stand() == TurtleData::Stand::none ? TurtleData::invitation
                                                                : TurtleData::raceWindow);
}

bool opensItself(LiveEvent::Moment moment) {
    if (!Device::shared().networkReachable()) return false;
    return LiveEvent::atFirstLevel<Feature::turtleRace>(moment) ||
           (moment == LiveEvent::Moment::next && race().hasNews());
}

const LiveEvent event(Feature::turtleRace, {.button = {.window = TurtleData::raceWindow,
                                                       .picture = "turtle_pink",
                                                       .waiting = [] { return int(race().hasPrize()); },
                                                       .pressed = openWindow},
                                            .opensItself = opensItself,
                                            .timeLeft = [] { return race().period.secondsLeft(); },
                                            .wiped = TurtleData::forgetShown,
                                            .give = ServerRaces::give});

}  // namespace

TurtleData::Stand TurtleData::stand() const {
    if (turtleRaceRankings.empty()) return Stand::none;
    if (playerInRound != period.openIndex) return Stand::over;
    const auto won = [](const Ranked& turtle) {
        return turtle.count >= completedRank && turtle.rank >= 1 && turtle.rank <= winners;
    };
    if (won(turtleRaceRankings.front())) return Stand::won;
    return std::ranges::count_if(turtleRaceRankings, won) >= winners ? Stand::lost : Stand::running;
}

// Closing the window leaves a race that is lost or over; a prize waits behind the button.
bool TurtleData::hasNews() const {
    const Stand now = stand();
    if (now == Stand::none) return false;
    return now == Stand::lost || now == Stand::over ||
           shown(0) < std::min(turtleRaceRankings.front().count, completedRank);
}

bool TurtleData::hasPrize() const {
    const Stand now = stand();
    return (now == Stand::won || now == Stand::over) && prizeOf(turtleRaceRankings.front().rank);
}

const std::vector<engine::GoodsItem>* TurtleData::prizeOf(int place) {
    using Prize = std::pair<int, std::vector<engine::GoodsItem>>;
    static const std::vector<Prize> table =
        engine::TableFile::read("GameData/TurtleContest.data")
            .rows<TurtleContestListFlatBuf>([](const TurtleContestFlatBuf& row) {
                return Prize(row.Floor(), engine::tableAwards(row, TurtleContestFlatBuf::VT_AWARD1ID, 5));
            });
    const auto found = std::ranges::find(table, place, &Prize::first);
    return found == table.end() ? nullptr : &found->second;
}

void TurtleData::takeAward(int place) {
    turtleRaceRankings.clear();
    forgetShown();
    UsageReports::reportTurtleRaceRank(place);
    if (const auto* goods = prizeOf(place))
        ServerRaces::reward(Feature::turtleRace, *goods, "IDS_TURTLE_RACE_1");
}

int TurtleData::shown(size_t lane) {
    return std::clamp(platform::Settings::shared().getInt(shownKey(lane)), 0, completedRank);
}
void TurtleData::setShown(size_t lane, int levels) {
    platform::Settings::shared().setInt(shownKey(lane), levels);
}
void TurtleData::forgetShown() {
    for (size_t lane = 0; lane < lanes; ++lane) platform::Settings::shared().remove(shownKey(lane));
}

}  // namespace game
