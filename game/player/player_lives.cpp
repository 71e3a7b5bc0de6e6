#include "game/player/player_lives.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/time_left.h"
#include "game/player/player_messages.h"
#include "game/player/player_reports.h"
#include "platform/base/log.h"

namespace game {

namespace {

engine::TimeLeft unlimited{"string_timerInfinite", "string_exit_date_timeInfinite"};

int setting(std::string_view key) { return engine::Engine::instance().engineConfig.getInt(key); }

double period(const char* hour, const char* minute, const char* second) {
    const engine::EngineConfig& config = engine::Engine::instance().engineConfig;
    return int(config.get(hour) * 3600 + config.get(minute) * 60 + config.get(second));
}

void reportRecovery(engine::GameEnum::GoodsType life, int count) {
    PlayerReports::instance().reportGain(engine::GameEnum::GoodsSource::recovery, int(life), count, 0);
}

}  // namespace

int PlayerLives::maxLife() { return setting("maxLife") + instance().extraLives; }
int PlayerLives::maxGoldLife() { return setting("maxGoldLife"); }
double PlayerLives::lifePeriod() {
    return period("lifeRecoveryHour", "lifeRecoveryMinute", "lifeRecoverySecond");
}
double PlayerLives::goldLifePeriod() {
    return period("goldLifeRecoveryHour", "goldLifeRecoveryMinute", "goldLifeRecoverySecond");
}

double PlayerLives::unlimitedSeconds() const { return unlimited.seconds(); }

void PlayerLives::addUnlimitedTime(double seconds) { unlimited.set(unlimited.seconds() + seconds); }

void PlayerLives::updateLives() {
    const int back = lives_.update();
    if (back == 0) return;
    reportRecovery(engine::GameEnum::GoodsType::pointLife, back);
    livesChanged.sendLater();
}

int PlayerLives::goldLife() const { return std::min(goldLives_.now().count, maxGoldLife()); }

void PlayerLives::changeGoldLife(int number) {
    goldLives_.change(std::min(number, maxGoldLife() - goldLives_.now().count));
}

void PlayerLives::updateGoldLives() {
    const int back = goldLives_.update();
    if (back == 0) return;
    reportRecovery(engine::GameEnum::GoodsType::pointGoldLife, back);
    goldLivesChanged.sendLater();
}

}  // namespace game
