#include "game/flow/launch_scene.h"

#include <algorithm>

#include "engine/core/stored_moment.h"
#include "game/account/cloud_account.h"
#include "game/flow/game_level_save_data.h"
#include "game/home/first_scene.h"
#include "game/map/map_scene.h"
#include "game/online/cloud_services.h"
#include "game/player/player.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/drawing/pictures.h"
#include "platform/drawing/read_ahead.h"
#include "platform/scene/templates.h"

namespace game {

DESCRIBE(LaunchScene) {}

namespace {

constexpr double longAway = 14 * 86400;

// Older settings have it in seconds since 1970.
engine::Moment lastStart(std::string_view key) {
    constexpr int64_t latest = 10'000'000'000;
    const auto seconds = parseInt(Settings::shared().getText(key));
    if (!seconds) return engine::storedMoment(key);
    return DateTime::of(1970, 1, 1).addSeconds(double(std::clamp<int64_t>(*seconds, 0, latest)));
}

// The map has a gift for players who come back after a long time.
void noteLongAbsence() {
    constexpr std::string_view key = "OldPlayerReturnTime";
    const DateTime now = Clock::shared().utc();
    engine::Moment last = lastStart(key);
    last.notice(now);
    if (last.isKnown() && now.secondsSince(last.since(now)) >= longAway && Player::instance().hasPlayed == 1)
        Settings::shared().setInt("OldPlayerReturn", 1);
    // While the clock is behind, the last start by the right one isn't forgotten.
    if (last.isAhead())
        last.dates.back() = now;
    else
        last = now;
    engine::storeMoment(key, last);
}

// On other threads, while the loading picture stands. The buildings of a land aren't in its scene.
void readMapAhead() {
    const Object* original = Templates::shared().findScene(FirstScene::mapPage());
    if (!original) return;
    readPagesAhead(*original);
    if (const auto* map = original->getInChildren<MapScene>(true))
        Pictures::shared().readAhead(map->landPicture("housePlot"));
}

}  // namespace

void LaunchScene::onStart() {
    noteLongAbsence();
    start(openFirstScene());
}

Sequence LaunchScene::openFirstScene() {
    CloudAccount& account = CloudAccount::instance();
    CloudServices::instance().startCloudServices([self = Ref<LaunchScene>(this), &account](bool available) {
        const auto go = [self] {
            if (self) self->answered_ = true;
        };
        available ? account.logInAtStart(go) : go();
    });
    const double end = Clock::shared().realTime() + longestWait;
    co_await nextFrame();  // the picture stands
    if (Player::instance().hasPlayed == 1) readMapAhead();
    co_await seconds(shortestShow);
    co_await until([this, end] { return answered_ || reached(Clock::shared().realTime(), end); });
    if (!answered_) logWarning("The services take too long: the game begins without them");
    account.endLaunch();
    GameLevelSaveData::init();
    FirstScene::open(FirstScene::choose());
}

}  // namespace game
