// What the player's data in the engine ask of this game (GameHooks in engine/core/hooks.h): goods that only
// it knows, its part of the record of all progress, reports.
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "game/account/cloud_progress.h"
#include "game/events/winning_streak_data.h"
#include "game/home/building_award.h"
#include "game/home/wheel_prize.h"
#include "game/live/features.h"
#include "game/live/live_event.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/player/game_day.h"
#include "game/player/player_goods.h"
#include "game/player/player_reports.h"
#include "game/start/game_main.h"
#include "game/ui/vibration.h"
#include "platform/storage/json.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

using engine::GameEnum::GoodsSource;

PlayerGoods& goods() { return PlayerGoods::instance(); }

// Which presents of the map the player has taken.
constexpr const char* presentsInRecord = "map_presents";
constexpr std::string_view presents[] = {WheelPrize::stored, BuildingAward::stored};

void takePresentsFrom(const Json& record) {
    for (const std::string_view word : presents) platform::Settings::shared().takeFrom(record, word);
}

// After the reports of what the goods were given for.
void reportGain(GoodsSource source, int good, int count, int minutes) {
    engine::EventSystem::instance().callLater(
        [=] { PlayerReports::instance().reportGain(source, good, count, minutes); });
}

}  // namespace

void GameMain::connectPlayerHooks() {
    engine::GameHooks& hooks = engine::GameHooks::instance();
    hooks.mayVibrate = Vibration::isOn;

    hooks.addToRecord = [](Json& record) {
        LiveEvent::addTo(record);
        Json& taken = record[presentsInRecord] = Json::object();
        for (const std::string_view word : presents) platform::Settings::shared().copyTo(taken, word);
    };
    hooks.addGoodsToRecord = [](Json& record) { goods().addGoodsTo(record); };
    hooks.restore = [](const Json& record) {
        goods().readGoodsFrom(record);
        LiveEvent::readFrom(record);
        // Records of older versions say nothing of them.
        const auto taken = record.find(presentsInRecord);
        if (taken != record.end() && taken->is_object()) takePresentsFrom(*taken);
    };
    hooks.startAnew = [] {
        goods().reset();
        LiveEvent::wipe();
        takePresentsFrom(Json::object());
        EachDay::begin();
        WinningStreakData::instance().winsInARow.reset();
    };

    hooks.changeGoods = [](int good, int count, int minutes) {
        goods().change(engine::GameEnum::GoodsType(good), count, minutes);
    };
    hooks.removeAds = [] {
        if (Ads::current) Ads::current->removeAds();
    };
    hooks.saveNumber = [](std::string_view name, int number) {
        CloudProgress::instance().saveNumber(name, number);
    };

    hooks.reportGain = reportGain;
    hooks.reportStep = Statistics::reportEarlyLevelEvent;
    hooks.reportError = Statistics::reportError;
}

}  // namespace game
