#include "game/player/rozoza_dori_data.h"

#include <algorithm>

#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/config/config_manager.h"
#include "game/hooks.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/game_watcher.h"
#include "game/player/mini_games_config.h"
#include "platform/base/random.h"

namespace game {

using engine::KwGameData::CurrentLevel;
using propsType = engine::GameEnum::propsType;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

bool isGood(propsType type) {
    const bool elsewhere = type >= propsType::addFiveMove && type <= propsType::pirateKing;
    return type < propsType::count && !elsewhere && type != propsType::festivalCollect;
}

}  // namespace

constinit const std::array<RozozaDoriData::BoosterUnlock, 7> RozozaDoriData::BoosterUnlockLevels = {{
    {propsType::linePre, 7},
    {propsType::doubleMissilePre, 7},
    {propsType::windMillPre, 7},
    {propsType::hitOne, 9},
    {propsType::hitCross, 14},
    {propsType::glove, 17},
    {propsType::reset, 19},
}};
constinit const std::array<RozozaDoriData::LevelGift, 7> RozozaDoriData::GiftLevelList = {{
    {9, propsType::hitOne, 3},
    {14, propsType::hitCross, 3},
    {7, propsType::linePre, 3},
    {7, propsType::windMillPre, 3},
    {7, propsType::doubleMissilePre, 3},
    {17, propsType::glove, 3},
    {19, propsType::reset, 3},
}};

RozozaDoriData::RozozaDoriData() {
    ConfigManager::Instance().Load();
    props_.reserve(engine::enumMembers<propsType>.size());
    for (const auto& member : engine::enumMembers<propsType>)
        if (isGood(member.value)) props_.emplace_back(member.value);
}

Props* RozozaDoriData::GetProp(propsType type) {
    const auto found = std::ranges::lower_bound(props_, type, {}, &Props::propsType);
    return found != props_.end() && found->propsType == type ? &*found : nullptr;
}

void RozozaDoriData::AddTasksWithQuit() {
    int task = 0;
    for (const int done : std::exchange(player().TasksAddNumList, {})) {
        if (done > 0) Hooks::countForTask(task, done);
        ++task;
    }
}

void RozozaDoriData::SetPropsCount(propsType type, int count) {
    if (Props* good = GetProp(type)) good->setCount(count);
}

void RozozaDoriData::SetPropsTime(propsType type, int seconds) {
    if (Props* good = GetProp(type)) good->setLastTime(seconds);
}

void RozozaDoriData::ChangePropsCount(propsType type, int count, int addMinute) {
    if (count < 0) {
        const PropsState state = CheckPropsState(type);
        if (state != PropsState::free) {
            using engine::GameEnum::ConsumeType;
            const auto& where = player().dataAnalyze;
            SendUserConsumeDataToWeb(where.inTowerLevel  ? ConsumeType::towerLevel
                                     : where.inLoopLevel ? ConsumeType::loopLevel
                                                         : ConsumeType::level,
                                     int(type), -count, state == PropsState::limit);
        }
        GameWatcher::AddCount(type, -count);
        if (state != PropsState::normal) return;
    }
    Props* good = GetProp(type);
    if (!good) return;
    if (good->count() + count >= 0) {
        good->setCount(good->count() + count);
        const engine::GameManager* level = engine::GameManager::current.get();
        if (count < 0 && level && !level->hasEnded())
            engine::LevelSaveDataHandler::Instance().noteUsed(int(type));
    }
    if (addMinute > 0) good->setLastTime(good->lastTimeSec() + addMinute * 60);
}

RozozaDoriData::PropsState RozozaDoriData::CheckPropsState(propsType type) {
    const Props* good = GetProp(type);
    if (!good) return PropsState::normal;
    if (CheckPropsFree_ForHintLevel(type)) return PropsState::free;
    return good->lastTimeSec() > 0 ? PropsState::limit : PropsState::normal;
}

bool RozozaDoriData::CheckPropsFree_ForHintLevel(propsType type) const {
    int level = CurrentLevel;
    if (type >= propsType::hitOne && type <= propsType::reset) {  // used on the board
        const engine::GameManager* controller = engine::GameManager::current.get();
        if (!controller || !controller->level) return false;
        level = controller->level->LevelNumber;
    }
    return level > 0 && unlockLevel(type) == level;
}

int RozozaDoriData::unlockLevel(propsType type) {
    const auto found = std::ranges::find(BoosterUnlockLevels, type, &BoosterUnlock::type);
    return found == std::end(BoosterUnlockLevels) || allUnlocked ? 0 : found->level;
}

void RozozaDoriData::ResetPropsData() {
    for (Props& good : props_) good.reset();
}

void RozozaDoriData::SavePropsDataLastTime() const {
    for (const Props& good : props_)
        Hooks::saveBesideProgress(good.lastTimeKey(), std::to_string(good.lastTimeSec()));
}

// The settings' own names, so that a record can be read beside them.
void RozozaDoriData::AddPropsInfoToDict(platform::Json& record) {
    for (const Props& good : props_) {
        record[good.countKey()] = good.count();
        record[good.lastTimeKey()] = good.lastTimeSec();
    }
}

void RozozaDoriData::ReadPropsDataFromDict(const platform::Json& record) {
    const auto number = [&](const std::string& key) -> std::optional<int> {
        const auto found = record.find(key);
        if (found == record.end() || !found->is_number_integer()) return std::nullopt;
        return int(std::clamp<int64_t>(found->get<int64_t>(), 0, std::numeric_limits<int>::max()));
    };
    for (Props& good : props_) {
        if (const auto count = number(good.countKey())) good.setCount(*count);
        if (const auto seconds = number(good.lastTimeKey())) good.setLastTime(*seconds);
    }
}

bool RozozaDoriData::IsShowGiftEffect(int level) {
    return std::ranges::find(GiftLevelList, level, &LevelGift::level) != std::end(GiftLevelList);
}

bool RozozaDoriData::IsNormalLevel() const {
    return !player().isLoopLevel() && !MiniGamesConfig::IsGamesLevel &&
           CurrentLevel <= engine::KwMapData::Instance().maxLevel;
}

bool RozozaDoriData::IsNewNormalLevel() const {
    const int opened = player().openedLevel;
    return IsNormalLevel() && CurrentLevel >= opened &&
           (CurrentLevel != opened || CurrentLevel != player().completedLevel);
}

int RozozaDoriData::GetLevelLogID() const {
    if (player().isLoopLevel()) return GetLoopLevelLogID();
    return player().isTowerLevel() ? GetTowerLevelLogID() : CurrentLevel;
}

int RozozaDoriData::GetLoopLevelLogID() { return Hooks::crownLevelLogID(); }

int RozozaDoriData::GetTowerLevelLogID() { return Hooks::towerLevelLogID(); }

std::string RozozaDoriData::GetInitialName() const {
    std::string language = engine::VavaraZodadaData::GetLanguage();
    if (language == "Tzh-Hans") language = "TzhHans";
    if (language == "zh-Hans") language = "ZhHans";
    const PlayerNameConfMan& names = ConfigManager::Instance().playerNameConfManConfMan;
    const PlayerNameContestInfo* own = names.GetInfo(language);
    if (!own) own = names.GetInfo("En");
    if (!own) return {};
    return own->awardItemList[size_t(platform::Random::shared().range(0, int(own->awardItemList.size())))];
}

std::string RozozaDoriData::AssetGetJewelSpriteABstring(std::string name) const {
    const int variant = FireBaseABVersion::GetABValue(FireBaseABVersion::JEWEL_PICTURE);
    if (variant == 0 || !(name.starts_with("TargetIcon_") || name.starts_with("collectJewelIcon_")))
        return name;
    const std::string other = name + std::to_string(variant);
    return engine::EngineAssetManager::GetSprite(other) ? other : name;
}

}  // namespace game
