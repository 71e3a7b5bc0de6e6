#include "game/config/config_manager.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/table_file.h"
#include "tables/GameConfigFB_generated.h"
#include "tables/GameConfigStrFB_generated.h"

namespace game {

using engine::TableFile;

void ConfigManager::Load() {
    if (_loaded) return;
    _loaded = true;
    auto load = [](auto& manager, std::string_view name) {
        manager.Load(TableFile::read("GameData/" + std::string(name) + ".data"));
    };
    load(switchConfMan, "Switch");  // first: tables of live events ask it
    load(playerNameConfManConfMan, "PlayerName");
    load(starAwardConfMan, "StaraWard");
    load(moonAwardConfMan, "MoonWard");
    load(dailyCheckInConfMan, "DailyCheckIn");
    load(luckySpinConfMan, "LuckySpin");
    load(freeGiftConfMan, "FreeGift");
    load(dailyTaskConfMan, "DailyTask");
    load(hardLevelConfMan, "HardLevel");
    load(guidedbConfMan, "Guidedb");
    load(levelProtectionConfMan, "LevelProtection");
    load(levelABConfMan, "LevelAB");
    load(backgroundConfMan, "BackgroundDB");
    load(backdropConfMan, "Backdrop");
    load(goldShopConfMan, "GoldShop");
    load(cashShopConfMan, "CashShop");
    load(OldPlayerReturnsConfMan, "OldPlayerReturns");
    load(levelFuuuConfMan, "LevelFuuu");
    load(propsConfigMan, "Props");
    load(constructAwardConfMan, "ConstructAward");
    load(failShopConfMan, "FailShop");
    load(giftPackConfMan, "GiftPack");

    levelPropertyConfMan.Load(LEVEL_PROPERTY_FILE_PATH);
    levelResMan.Load(LEVEL_RES_FILE_PATH);
    if (const std::vector<int>& levels = levelResMan.levelIdList(); !levels.empty())
        backgroundConfMan.EndAt(levels.back());
}

namespace {

template <class List, class Value, class Decode>
std::unordered_map<std::string, Value> readDict(std::string_view path, Decode decode) {
    std::unordered_map<std::string, Value> dict;
    for (auto& [key, value] : TableFile::read(path).rows<List>(decode))
        if (!key.empty()) dict[key] = std::move(value);
    return dict;
}

}  // namespace

std::unordered_map<std::string, float> ConfigManager::LoadGameConfigDict() const {
    return readDict<GameConfigFBListFlatBuf, float>(
        "GameData/GameConfigFB.data",
        [](const GameConfigFBFlatBuf& row) { return std::pair(engine::tableText(row.Key()), row.Value()); });
}

std::unordered_map<std::string, std::string> ConfigManager::LoadGameConfigStrDict() const {
    return readDict<GameConfigStrFBListFlatBuf, std::string>(
        "GameData/GameConfigStrFB.data", [](const GameConfigStrFBFlatBuf& row) {
            return std::pair(engine::tableText(row.Key()), engine::tableText(row.Value()));
        });
}

std::optional<TextDict> ConfigManager::LoadLanguageDict(std::string_view language) const {
    const TableFile file = TableFile::read("GameData/" + std::string(language) + ".data");
    if (file.empty()) return {};
    return languageConfMan.Load(language, file);
}

}  // namespace game
