#include "engine/core/vavara_zodada_data.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "platform/scene/world.h"
#include "platform/services/device.h"

namespace engine {

namespace {

Stored<std::string> registerDateText{"string_register_date_time"};
Stored<std::string> chosenLanguage{"Language_1_8_6"};

struct Language {
    std::string_view system, name;
};
constexpr Language languages[] = {
    {"ChineseSimplified", "zh-Hans"},
    {"Chinese", "zh-Hans"},
    {"ChineseTraditional", "Tzh-Hans"},
    {"English", "en"},
    {"Russian", "Russia"},
    {"German", "Germany"},
    {"French", "France"},
    {"Italian", "Italy"},
    {"Spanish", "Spain"},
    {"Portuguese", "Portugal"},
    {"Polish", "Polish"},
    {"Japanese", "Japanese"},
    {"Korean", "Korean"},
    {"Indonesian", "Indonesian"},
    {"Turkish", "Turkish"},
};

}  // namespace

int VavaraZodadaData::limited(int64_t coins) { return coins > mostCoins ? mostCoins - 1 : int(coins); }

void VavaraZodadaData::SavePlayerCoin(int64_t coin, bool updateUI) {
    coins_ = limited(coin);
    EventSystem& events = EventSystem::Instance();
    if (updateUI) events.PushEvent("EVENT_UPDATE_COIN", playerCoin());
    events.PushSynchronizationEvent("EVENT_SET_DATAT_TO_FIREBASE", "playerCoin", playerCoin());
}

void VavaraZodadaData::SaveBuildCoin(int64_t coin) { buildCoins_ = limited(coin); }

void VavaraZodadaData::SaveOpendedLevel(int level) {
    openedLevel = level;
    const int last = Settings::shared().getInt("max_level_key", -1);
    const bool wholeMapDone = completedLevel == last && level == last;
    if (!wholeMapDone) completedLevel = std::min<int>(completedLevel, level - 1);
}

void VavaraZodadaData::SaveRemoveAd() {
    removeAd = 1;
    EventSystem::Instance().PushEvent("EVENT_REMOVE_ADS");
}

void VavaraZodadaData::SaveFirstLoading(int num) {
    firstLoading = num;
    if (num == 1) registerDateText = Clock::shared().local().text();
}

DateTime VavaraZodadaData::registerDate() const {
    DateTime date;
    DateTime::parse(registerDateText.get(), date);
    return date;
}

void VavaraZodadaData::SaveStartAwardId(int id) {
    startAwardId = id;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_SET_DATAT_TO_FIREBASE", "starAwardId", id);
}

bool VavaraZodadaData::GetIsShowBannerInLevel() const {
    return openedLevel >= Engine::Instance().engineConfig.GetInt("LevelBannerLevel");
}

std::string VavaraZodadaData::GetLanguage() {
    if (std::ranges::find(languages, chosenLanguage.get(), &Language::name) == std::end(languages)) {
        const std::string system = Device::shared().language();
        const auto* known = std::ranges::find(languages, system, &Language::system);
        chosenLanguage = std::string(known == std::end(languages) ? "en" : known->name);
    }
    return chosenLanguage;
}

void VavaraZodadaData::SetLanguage(std::string_view language) { chosenLanguage = std::string(language); }

void VavaraZodadaData::AddToActivityCollectInfoList(GameEnum::switchType type, int num) {
    const auto known = std::ranges::find(ActivityCollectInfoList, type, &ActivityCollectInfo::type);
    if (known == ActivityCollectInfoList.end())
        ActivityCollectInfoList.push_back({type, num});
    else
        known->count += num;
}

bool VavaraZodadaData::IsTasksOpen() const { return GameDelegate::Instance().DailyTaskCanOpen(); }

void VavaraZodadaData::AddTasksNumList(int index, int num) {
    if (IsTasksOpen()) TasksAddNumList.at(index) += num;
}

bool VavaraZodadaData::WaitLoading() { return findObject("Loading Image(Clone)"); }

}  // namespace engine
