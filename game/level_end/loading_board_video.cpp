// Three more moves for a video, also when the game was closed while it ran.
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/begin_item_win.h"
#include "game/level_end/loading_board.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"

namespace game {

using engine::GameManager;

namespace {

// Set while moves are owed for a video that was closed with the game.
constexpr std::string_view LoadingBoardAdPlayMore10Sec = "LoadingBoardAdPlayMore10Sec";
constexpr std::string_view videoForMoves = "AddMoves3";
const engine::GameItemConf movesForVideo{int(engine::GameEnum::propsType::threeMove), 1};

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

bool offersVideo() {
    if (!MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return false;
    const bool paid = Settings::shared().getInt(FireBaseWarp::PAY_TIMES) > 0 &&
                      FireBaseABVersion::GetABValue(FireBaseABVersion::ANY_PAY_OFF_AD) == 1;
    return !paid && engine::Configure::Instance().AddMoveTimes <
                        engine::Engine::Instance().engineConfig.GetInt("AddMoveTimesMax");
}

}  // namespace

const engine::EventTable<LoadingBoard> LoadingBoard::events = {
    {"EVENT_AWARD_ADVIDEO_COMPLETE",
     [](LoadingBoard& board, const engine::Payload& p) {
         if (board.videoBegun_ && p[0].asText() == videoForMoves) board.AdMobVideoBack();
     }},
    // Without a reward the level is as it was before.
    {"EVENT_AWARD_ADVIDEO_CLOSE", [](LoadingBoard&, const engine::Payload&) { InLoadingBoardAD = false; }},
};

void LoadingBoard::refreshVideo() {
    if (VideoAddMoveObj_) VideoAddMoveObj_->object().setActive(!videoBegun_ && offersVideo());
}

void LoadingBoard::PlayVideoAdClick() {
    if (videoBegun_ || object().get<Popup>()->closing() || !offersVideo()) return;
    videoBegun_ = true;
    saveLevel();
    InLoadingBoardAD = true;
    WatchAdTime = Clock::shared().local();
    player().VideoRequestType = videoForMoves;
    MyAdRotator::current->ShowVideoFast();
}

void LoadingBoard::AdMobVideoBack() {
    Popup& popup = *object().get<Popup>();
    InLoadingBoardAD = false;
    if (popup.closing()) return;
    if (GameManager::current) ++GameManager::current->UseItemNum[7];
    if (!player().isTowerLevel())
        UserDataHandle::count(player().isLoopLevel() ? UserDataHandle::topLevelMovesAd
                                                     : UserDataHandle::mainLevelMovesAd);
    saveLevel();
    giveMovesForVideo();
    popup.Close();
    if (MyAdRotator::current) MyAdRotator::current->RequestVideo();
}

void LoadingBoard::countVideoForMoves() {
    engine::Configure& attempt = engine::Configure::Instance();
    const int level = engine::KwGameData::CurrentLevel;
    const bool another = attempt.AddMoveFailId != 0 && attempt.AddMoveFailId != level;
    attempt.AddMoveTimes = another ? 0 : attempt.AddMoveTimes + 1;
    attempt.AddMoveFailId = level;
}

void LoadingBoard::giveMovesForVideo() {
    countVideoForMoves();
    BeginItemWinControl::BuyMoveShowItem({movesForVideo});
}

void LoadingBoard::KeepWatchedVideo() {
    constexpr double enough = 10;
    if (InLoadingBoardAD && Clock::shared().local().secondsSince(WatchAdTime) >= enough)
        Settings::shared().setInt(LoadingBoardAdPlayMore10Sec, 1);
}

bool LoadingBoard::GiveKeptMoves() {
    Settings& settings = Settings::shared();
    if (settings.getInt(LoadingBoardAdPlayMore10Sec) != 1) return false;
    settings.setInt(LoadingBoardAdPlayMore10Sec, 0);
    giveMovesForVideo();
    return true;
}

}  // namespace game
