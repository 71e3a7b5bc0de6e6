// What a won or lost level changes in the player's data.
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/account/fire_base_database_handle.h"
#include "game/ads/game_func.h"
#include "game/config/config_manager.h"
#include "game/events/hard_road/hard_levels.h"
#include "game/events/server_event_process.h"
#include "game/events/tower/tower_data.h"
#include "game/events/winning_streak_data.h"
#include "game/flow/game_manager_split.h"
#include "game/flow/score_manager.h"
#include "game/level_end/loading_board.h"
#include "game/live/level_event.h"
#include "game/online/session_manager.h"
#include "game/player/level_handle.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"

namespace game::LevelHandle {

using namespace engine;
using GameEnum::JSON_MESSAGE_TYPE;
using GameEnum::OutputType;

namespace {

constexpr int lastLevelWithoutLives = 3;
constexpr int lastLevelWithoutMap = 4;
constexpr int unlimitedMinutes = 30;
constexpr int miniGameCoins = 50;

VavaraZodadaData& player() { return VavaraZodadaData::Instance(); }
Configure& configure() { return Configure::Instance(); }

struct Result {
    int score, stars;
};

Result resultOf(const Level& level) {
    const int score = std::clamp(KwMapData::Instance().score, 0, 999999);
    return {score, score >= level.Score3Star ? 3 : score >= level.Score2Star ? 2 : 1};
}

// The player has the level's coins from now on; the map shows them later.
void creditCoins() {
    RozozaDoriData& data = RozozaDoriData::Instance();
    const bool paid = MiniGamesConfig::IsGamesLevel;             // BookMiniGame() has
    if (paid || !GameManagerSplit::isGoldRewardLevel()) return;  // an old level pays nothing
    // New players go from level to level; the map shows them later what the first ones have brought.
    const bool seesMap = player().openedLevel < 2 || player().openedLevel > lastLevelWithoutMap;
    data.LevelEndGold = data.levelGold + (seesMap ? 0 : data.LevelEndGold);
    if (data.levelGold > 0)
        player().ItemsUpdate(GameEnum::ITEM_ID::Gold, OutputType::puzzleCollect, data.levelGold,
                             {.updateUI = false});
    data.levelGold = 0;
}

// The highest opened level was won; answers whether for the first time.
bool openNext(int level) {
    const int last = KwMapData::Instance().maxLevel;
    const bool firstPass = level < last || player().completedLevel < level;
    if (level < last) {
        configure().level = player().openedLevel = level + 1;
        if (level == 1) {
            player().firstLoading = 1;
            FirebaseDatabaseHandle::Instance().SaveGameDataToFirebase("first_loading", 1);
            RozozaDoriData::Instance().FirebaseFirstLogin();
        }
        if (level == Engine::Instance().engineConfig.GetInt("GetInfiniteLiftLevel"))
            player().ItemsUpdate(GameEnum::ITEM_ID::TimeLife, OutputType::none, 0,
                                 {.minutes = unlimitedMinutes});
    }
    if (firstPass) ConfigManager::Instance().constructAwardConfMan.NeedShowConstructEffect = true;
    configure().curPassLevel = level;
    player().completedLevel = level;
    FirebaseDatabaseHandle& cloud = FirebaseDatabaseHandle::Instance();
    cloud.SaveGameDataNormalToFirebase("openedLevel", player().openedLevel);
    cloud.SaveGameDataNormalToFirebase("completedLevel", level);
    return firstPass;
}

void keepBest(int level, const Result& result, bool firstPass) {
    const int before = player().SaveLevelStatistics(level, result.score, result.stars, firstPass);
    ScoreManager::SaveData(level, result.stars, result.score);
    player().PassLevelAddStarNum = std::max(result.stars - before, 0);
    if (result.stars > before) ServerEventProcess::SendStarCountToServer();
    FirebaseDatabaseHandle::Instance().SaveGameDataToFirebase("levelInfo");
    player().AddTasksNumList(VavaraZodadaData::levelWon, 1);
}

// What the level has brought the two missions, until they are told of the win.
struct MissionItems {
    int pieces = gained(GameEnum::switchType::collectJewelMission);
    int missiles = gained(GameEnum::switchType::makePowerUpJewelMission);

    static int gained(GameEnum::switchType mission) { return LevelEvent::atStake(mission).value_or(0); }
};

void report(GameManager& controller, const Result& result, const MissionItems& items, bool firstPass) {
    UserEndData::Result end;
    end.type = enumName(JSON_MESSAGE_TYPE::Win);
    end.step = controller.UseStepNum;
    end.star = result.stars;
    end.score = result.score;
    end.item = controller.UseItemNum;
    end.first = !firstPass ? 0 : configure().level_is_first_int ? 3 : 2;
    end.ad = int64_t(player().adPayValue);
    end.DestroyRedJewelNum = items.pieces;
    end.MakeMissileNum = items.missiles;
    controller.UserLevelEnd.SetUserEndData(controller.GetPreItemArray(), end);
    RozozaDoriData::Instance().SendUserEndDataToWeb(controller.UserLevelEnd);
}

// A tower level may have the number of one on the map.
bool onMap() { return RozozaDoriData::Instance().IsNormalLevel() && !player().isTowerLevel(); }
// Levels of the loop take lives as well, and their failures count.
bool onMapOrLoop() { return onMap() || player().isLoopLevel(); }

LevelResult present(const Level& level, const Result& reached) {
    LevelResult result;
    result.number = level.LevelNumber;
    result.score = reached.score;
    result.stars = reached.stars;
    result.loop = player().isLoopLevel();
    result.tower = player().isTowerLevel();
    const auto* row = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level.LevelNumber);
    result.hard = row && row->difficulty == GameEnum::levelDifficulty::normal;  // shown as hard
    result.highest = WinningStreakData::IsWinningStreakEffective();
    return result;
}

}  // namespace

bool costsLife() {
    const bool takesLife = onMapOrLoop() || HardLevels::roadOf(KwGameData::CurrentLevel);
    return takesLife && configure().timerInfinite() <= 0 && KwGameData::CurrentLevel > lastLevelWithoutLives;
}

// Lives without limit may have begun or ended since the first move.
static bool hasPaidLife() {
    const engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    return save.IsEnable ? save.paidLife == int(GameEnum::ITEM_ID::PointLife) : costsLife();
}

void UpdateDataWhenLevelComplete() {
    GameManager& controller = *GameManager::current;
    const Level& level = *controller.level;
    RozozaDoriData& data = RozozaDoriData::Instance();
    const Result result = resultOf(level);
    if (onMapOrLoop()) GameFunc::ResetFailedCount();
    SessionManager::Instance().OnLevelCompleted();
    WinningStreakData::Instance().AddWinningStreak();
    creditCoins();

    const bool paid = hasPaidLife();  // the next level may open with unlimited lives
    LevelResult forEvents = present(level, result);
    const bool firstPass =
        onMap() && level.LevelNumber == player().openedLevel && openNext(level.LevelNumber);
    forEvents.firstPass = firstPass || forEvents.loop;
    forEvents.opensNext = forEvents.loop || (firstPass && player().openedLevel > level.LevelNumber);
    const MissionItems items;
    LevelEvent::tellWon(forEvents);
    if (paid) configure().giveLifeBack();  // the start has taken it
    player().dataAnalyze.inLevel = player().dataAnalyze.inLoopLevel = false;
    if (onMap()) keepBest(level.LevelNumber, result, firstPass);
    HardLevels::win(level.LevelNumber, result.stars);
    data.isLevelFirstPass = firstPass;
    data.levelStarNum = result.stars;
    report(controller, result, items, firstPass);
    if (player().isTowerLevel()) BookTowerLevel(GameEnum::levelResult::suc);
}

void BookMiniGame() {
    ConfigManager::Instance().constructAwardConfMan.SaveGetConAward();
    RozozaDoriData::Instance().LevelEndGold = miniGameCoins;
    player().ItemsUpdate(GameEnum::ITEM_ID::Gold, OutputType::minigame, miniGameCoins, {.updateUI = false});
}

void UpdateDataWhenLevelFailed() {
    if (onMapOrLoop()) GameFunc::UpdateFailedCount();
    tellEventsOfLoss();
    GameManager::current->SenData(JSON_MESSAGE_TYPE::Loser);
}

void SkipLevel() {
    const int level = KwGameData::CurrentLevel;
    player().SaveLevelStatistics(level, 0, 0, false);
    openNext(level);
    FirebaseDatabaseHandle::Instance().SaveGameDataToFirebase("levelInfo");
}

void tellEventsOfLoss() {
    // Who watches a video for more moves will go on.
    if (std::exchange(LoadingBoard::InLoadingBoardAD, false)) return;
    WinningStreakData::Instance().ResetWinningStreak();
    const Level& level = *GameManager::current->level;
    LevelEvent::tellLost(present(level, resultOf(level)));
}

void ReportLife() {
    auto& place = player().dataAnalyze;
    if (!place.inLevel && !place.inLoopLevel) return;
    RozozaDoriData::Instance().SendUserConsumeDataToWeb(
        place.inLoopLevel ? GameEnum::ConsumeType::loopLevel : GameEnum::ConsumeType::level,
        int(GameEnum::propsType::pointLife), 1, configure().timerInfinite() > 0);
    place.inLevel = place.inLoopLevel = false;
}

void BookTowerLevel(GameEnum::levelResult result) {
    TowerData& tower = TowerData::Instance();
    if (!tower.IsQuitInLevel) return;
    tower.IsQuitInLevel = 0;
    const int level = GameManager::current->level->LevelNumber;
    const bool paid = std::exchange(player().dataAnalyze.inTowerLevel, false);  // by the first move
    if (result == GameEnum::levelResult::suc) {
        tower.FinishLevel(level);
        if (paid) player().ItemsUpdate(GameEnum::ITEM_ID::PointGoldLife, OutputType::none, 1);
        return;
    }
    tower.ResetCurFloor(level);
    if (paid)
        RozozaDoriData::Instance().SendUserConsumeDataToWeb(
            GameEnum::ConsumeType::towerLevel, int(GameEnum::propsType::pointGoldLife), 1, false);
}

}  // namespace game::LevelHandle
