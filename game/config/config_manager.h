// The game's tables: one manager for each, filled once before anything asks. Whoever comes first loads them.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/singleton.h"
#include "game/config/backdrop_conf.h"
#include "game/config/background_conf.h"
#include "game/config/daily_conf.h"
#include "game/config/daily_task_conf.h"
#include "game/config/gift_pack_conf.h"
#include "game/config/guide_conf.h"
#include "game/config/hard_level_conf.h"
#include "game/config/language_conf.h"
#include "game/config/level_conf.h"
#include "game/config/level_fuuu_conf.h"
#include "game/config/level_property_conf.h"
#include "game/config/level_res_man.h"
#include "game/config/map_award_conf.h"
#include "game/config/player_name_conf.h"
#include "game/config/props_config.h"
#include "game/config/shop_conf.h"
#include "game/config/switch_conf.h"

namespace game {

class ConfigManager : public engine::Singleton<ConfigManager> {
  public:
    static constexpr std::string_view LEVEL_RES_FILE_PATH = "lev_res.txt";
    static constexpr std::string_view LEVEL_PROPERTY_FILE_PATH = "level_property.txt";

    void Load();

    // Numbers and texts that join the engine's settings; the last row of a name holds.
    std::unordered_map<std::string, float> LoadGameConfigDict() const;
    std::unordered_map<std::string, std::string> LoadGameConfigStrDict() const;
    // None when the language has no file.
    std::optional<TextDict> LoadLanguageDict(std::string_view language) const;

    SwitchConfMan switchConfMan;
    StarAwardConfMan starAwardConfMan;
    MoonAwardConfMan moonAwardConfMan;
    DailyCheckInConfMan dailyCheckInConfMan;
    LuckySpinConfMan luckySpinConfMan;
    FreeGiftConfMan freeGiftConfMan;
    DailyTaskConfMan dailyTaskConfMan;
    HardLevelConfMan hardLevelConfMan;
    LanguageConfMan languageConfMan;
    GuidedbConfMan guidedbConfMan;
    LevelProtectionConfMan levelProtectionConfMan;
    LevelABConfMan levelABConfMan;
    BackgroundConfMan backgroundConfMan;
    BackdropConfMan backdropConfMan;
    GoldShopConfMan goldShopConfMan;
    CashShopConfMan cashShopConfMan;
    LevelPropertyConfMan levelPropertyConfMan;
    game::OldPlayerReturnsConfMan OldPlayerReturnsConfMan;
    LevelFuuuConfMan levelFuuuConfMan;
    LevelResMan levelResMan;
    PlayerNameConfMan playerNameConfManConfMan;
    ConstructAwardConfMan constructAwardConfMan;
    FailShopConfMan failShopConfMan;
    GiftPackConfMan giftPackConfMan;
    PropsConfigMan propsConfigMan;

  private:
    bool _loaded = false;
};

}  // namespace game
