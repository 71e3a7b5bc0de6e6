// What rooms above the player's own keep of him: it goes along in the record of all progress, comes back with
// it, and is forgotten when he starts anew.
#include "game/events/winning_streak_data.h"
#include "game/home/building_award.h"
#include "game/home/wheel_prize.h"
#include "game/hooks.h"
#include "game/live/live_event.h"
#include "platform/storage/json.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

// Which presents of the map the player has taken.
constexpr const char* presentsInRecord = "map_presents";
constexpr std::string_view presents[] = {WheelPrize::stored, BuildingAward::stored};

void takePresentsFrom(const Json& record) {
    for (const std::string_view word : presents) platform::Settings::shared().takeFrom(record, word);
}

const Hooks::Fill adding(Hooks::addToRecord, [](Json& record) {
    LiveEvent::addTo(record);
    Json& taken = record[presentsInRecord] = Json::object();
    for (const std::string_view word : presents) platform::Settings::shared().copyTo(taken, word);
});

const Hooks::Fill reading(Hooks::readFromRecord, [](const Json& record) {
    LiveEvent::readFrom(record);
    // Records of older versions say nothing of them.
    const auto taken = record.find(presentsInRecord);
    if (taken != record.end() && taken->is_object()) takePresentsFrom(*taken);
});

const Hooks::Fill forgetting(Hooks::forgetPlayer, [] {
    LiveEvent::wipe();
    takePresentsFrom(Json::object());
    WinningStreakData::instance().winsInARow.reset();
});

}  // namespace

}  // namespace game
