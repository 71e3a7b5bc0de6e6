// The game's tables: one manager for each, filled once before anything asks. Whoever comes first loads them.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/singleton.h"
#include "game/config/backdrop_table.h"
#include "game/config/background_table.h"
#include "game/config/daily_tables.h"
#include "game/config/daily_task_table.h"
#include "game/config/feature_table.h"
#include "game/config/gift_pack_table.h"
#include "game/config/goods_pictures.h"
#include "game/config/guide_table.h"
#include "game/config/hard_level_table.h"
#include "game/config/language_table.h"
#include "game/config/level_help_table.h"
#include "game/config/level_list.h"
#include "game/config/level_property_table.h"
#include "game/config/level_tables.h"
#include "game/config/map_award_tables.h"
#include "game/config/player_name_table.h"
#include "game/config/shop_tables.h"

namespace game {

class Tables : public engine::Singleton<Tables> {
  public:
    Tables();
    ~Tables();

    static constexpr std::string_view levelResourceFile = "lev_res.txt";
    static constexpr std::string_view levelPropertyFile = "level_property.txt";

    void load();

    // Numbers and texts that join the engine's settings; the last row of a name holds.
    std::unordered_map<std::string, float> loadGameNumbers() const;
    std::unordered_map<std::string, std::string> loadGameTexts() const;
    // None when the language has no file.
    std::optional<TextDict> loadLanguage(std::string_view language) const;

    FeatureTable featureTable;
    StarAwardTable starAwardTable;
    MoonAwardTable moonAwardTable;
    DailyCheckInTable dailyCheckInTable;
    LuckySpinTable luckySpinTable;
    FreeGiftTable freeGiftTable;
    DailyTaskTable dailyTaskTable;
    HardLevelTable hardLevelTable;
    LanguageTable languageTable;
    GuideTable guideTable;
    LevelProtectionTable levelProtectionTable;
    SecondFormTable secondFormTable;
    BackgroundTable backgroundTable;
    BackdropTable backdropTable;
    GoldShopTable goldShopTable;
    CashShopTable cashShopTable;
    LevelPropertyTable levelPropertyTable;
    game::OldPlayerReturnsTable oldPlayerReturnsTable;
    LevelHelpTable levelHelpTable;
    LevelList levelList;
    PlayerNameTable playerNameTable;
    BuildingAwardTable buildingAwardTable;
    FailShopTable failShopTable;
    GiftPackTable giftPackTable;
    GoodsTable goodsTable;

  private:
    bool loaded_ = false;
};

}  // namespace game
