#include "engine/core/configure.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/time_left.h"
#include "engine/core/vavara_zodada_data.h"
#include "platform/base/log.h"

namespace engine {

namespace {

TimeLeft unlimited{"string_timerInfinite", "string_exit_date_timeInfinite"};

int setting(std::string_view key) { return Engine::Instance().engineConfig.GetInt(key); }

double period(const char* hour, const char* minute, const char* second) {
    const EngineConfig& config = Engine::Instance().engineConfig;
    return int(config.Get(hour) * 3600 + config.Get(minute) * 60 + config.Get(second));
}

}  // namespace

int Configure::maxLife() { return setting("maxLife") + Instance().maxLifeAdd; }
int Configure::maxGoldLife() { return setting("maxGoldLife"); }
double Configure::lifePeriod() {
    return period("lifeRecoveryHour", "lifeRecoveryMinute", "lifeRecoverySecond");
}
double Configure::goldLifePeriod() {
    return period("goldLifeRecoveryHour", "goldLifeRecoveryMinute", "goldLifeRecoverySecond");
}

double Configure::timerInfinite() const { return unlimited.seconds(); }

void Configure::addInfiniteTime(double seconds) { unlimited.set(unlimited.seconds() + seconds); }

void Configure::UpdateLife() {
    const int back = lives_.update();
    if (back == 0) return;
    EventSystem& events = EventSystem::Instance();
    events.PushEvent("EVENT_END_USER_OUTPUTDATA", GameEnum::OutputType::recovery,
                     GameEnum::propsType::pointLife, back, 0);
    events.PushEvent("EVENT_UPDATE_LIFE_UI");
}

int Configure::goldLife() const { return std::min(goldLives_.now().count, maxGoldLife()); }

void Configure::changeGoldLife(int number) {
    goldLives_.change(std::min(number, maxGoldLife() - goldLives_.now().count));
}

void Configure::UpdateGoldLife() {
    const int back = goldLives_.update();
    if (back == 0) return;
    EventSystem& events = EventSystem::Instance();
    events.PushEvent("EVENT_SEND_OUTPUT_USERDATA", GameEnum::OutputType::recovery,
                     GameEnum::propsType::pointGoldLife, back, 0);
    events.PushEvent("EVENT_UPDATE_TOWER_LIFE");
}

const std::vector<Configure::AdAward>& Configure::interstitialAdAward() {
    const int count = adAwards_.empty() ? setting("interstitialAdAwardCount") : 0;
    for (int i = 1; i <= count; ++i) {
        auto value = [&](const char* name) { return setting(concat("interstitialAdAward", name, i)); };
        adAwards_.push_back({{value("id"), value("num"), value("minute")}, value("rat")});
    }
    return adAwards_;
}

int KwGameData::GetLevelFaildCount() {
    const Configure& configure = Configure::Instance();
    const bool highest = CurrentLevel == VavaraZodadaData::Instance().openedLevel;
    return highest ? configure.curMaxLevelFail : configure.OneLevelFailCur;
}

}  // namespace engine
