#include "game/hud/level_end_window.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/objectives_new_control.h"
#include "game/events/activity_data.h"
#include "game/flow/rozoza_dori_data.h"
#include "game/map/map_pages.h"
#include "game/online/fire_base_warp.h"
#include "game/online/session_manager.h"
#include "game/online/user_data_handle.h"
#include "game/ui/localization.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"

namespace game {

using engine::KwMapData;
using engine::GameEnum::GameModes;
using engine::KwGameData::CurrentLevel;

DESCRIBE(LevelEndWindow) {
    c.field("NotReturnMapLevel", &LevelEndWindow::NotReturnMapLevel);
    c.field("ScoreShowTime", &LevelEndWindow::ScoreShowTime);
    c.field("LevelNumberAttTime", &LevelEndWindow::LevelNumberAttTime);
    c.field("StarShowTime", &LevelEndWindow::StarShowTime);
    c.field("NewRecordTime", &LevelEndWindow::NewRecordTime);
    c.field("winUI", &LevelEndWindow::winUI_);
    c.field("LevelNumberText2", &LevelEndWindow::LevelNumberText2_);
    c.field("LevelNumber", &LevelEndWindow::LevelNumber_);
    c.field("goldText", &LevelEndWindow::goldText_);
    c.field("goldTitle", &LevelEndWindow::goldTitle_);
    c.field("NewRecord", &LevelEndWindow::NewRecord_);
    c.field("Stars", &LevelEndWindow::Stars_);
    c.operation("LevelEndWindowClickMap", &LevelEndWindow::LevelEndWindowClickMap);
}

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
GameModes& mode() { return KwMapData::Instance().gameMode; }

}  // namespace

const engine::EventTable<LevelEndWindow> LevelEndWindow::events = {
    {"EVENT_OPEN_LEVEL_END_DLG",
     [](LevelEndWindow& w, const engine::Payload& p) { w.open(p[0].as<GameFunc::interstitialsType>()); }},
    {"EVENT_INTERSTITIAL_VIDEO_CLOSE", [](LevelEndWindow& w, const engine::Payload&) { w.CloseEndView(); }},
};

// It is shown while the board leaves, and the level's coins are credited after that.
void LevelEndWindow::onCreate() {
    events.registerFor(*this);
    coinsBefore_ = player().playerCoin();
    object().get<Popup>()->replaceClose = [this] { LevelEndWindowClickMap(); };
}

void LevelEndWindow::open(GameFunc::interstitialsType advert) {
    interstitialsType_ = advert;
    if (mode() == GameModes::LevelCleared)
        StartCountScore();
    else
        OpenObjectivesNew();
}

// --- a lost level ---

void LevelEndWindow::OpenObjectivesNew() {
    bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "LevelLoseMusic");
    if (player().isTowerLevel()) {  // there is no other try
        object().setActive(false);
        return bus().PushEvent(
            "EVENT_QUIT_TOWER_LEVEL",
            std::make_shared<engine::UserEndData>(engine::GameManager::current->UserLevelEnd),
            engine::GameEnum::levelResult::lose);
    }
    FireBaseWarp::LevelOperation(CurrentLevel, "fail");
    auto& place = player().dataAnalyze;
    const auto reason =
        place.inLoopLevel ? engine::GameEnum::ConsumeType::loopLevel : engine::GameEnum::ConsumeType::level;
    RozozaDoriData::Instance().SendUserConsumeDataToWeb(reason, int(engine::GameEnum::propsType::pointLife),
                                                        1, engine::Configure::Instance().timerInfinite() > 0);
    place.inLevel = place.inLoopLevel = false;
    SessionManager::Instance().OnMissionFailed();
    object().setActive(false);
    const Template startWindow("UI/LevelMap/LevelStart/ObjectivesNew");
    auto& again = *PopupCreate::OpenPopup(startWindow, true, "CanvasO")->get<ObjectivesNewControl>();
    again.SetLevelCategory(player().levelCateGory);
    again.UpdateStartBtnText();
}

// --- a won level ---

void LevelEndWindow::StartCountScore() { start(CountScore()); }

Sequence LevelEndWindow::CountScore() {
    constexpr int scoreSteps = 25, coinSteps = 18;
    constexpr float usualRecordTime = 1.5f;
    const int coins = player().playerCoin() - coinsBefore_;

    bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "LevelWonMusic");
    FireBaseWarp::LevelOperation(CurrentLevel, "suc");
    LevelNumberText2_->setText(Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", CurrentLevel));
    goldTitle_->setActive(coins > 0);
    object().get<Popup>()->Open();
    winUI_->setActive(true);
    start(countUp(LevelNumber_, std::clamp(KwMapData::Instance().score, 0, 999999), scoreSteps));
    if (coins > 0) start(countUp(goldText_, coins, coinSteps));
    allowClick_ = true;

    co_await seconds(0.8);
    const RozozaDoriData& result = RozozaDoriData::Instance();
    const size_t stars = size_t(std::clamp(result.levelStarNum, 1, 3));
    for (size_t i = 0; i < stars; ++i) {
        Stars_.at(i)->setActive(true);
        co_await seconds(StarShowTime);
    }
    co_await seconds(stars <= NewRecordTime.size() ? NewRecordTime[stars - 1] : usualRecordTime);
    NewRecord_->setActive(result.isLevelFirstPass);
}

Sequence LevelEndWindow::countUp(Ref<Text> label, int number, int steps) {
    const int step = std::max(number / steps, 1);
    label->setText("0");
    co_await seconds(ScoreShowTime + 1.8);
    for (int shown = 0; shown < number;) {
        co_await seconds(LevelNumberAttTime);
        shown = std::min(shown + step, number);
        label->setText(std::to_string(shown));
    }
}

void LevelEndWindow::LevelEndWindowClickMap() {
    if (!allowClick_ || player().WaitLoading()) return;
    allowClick_ = false;
    nextScene_ = nextScene();
    mode() = GameModes::Quit;
    if (interstitialsType_ != GameFunc::interstitialsType::video) return CloseEndView();
    UserDataHandle::count(player().isTowerLevel()  ? UserDataHandle::towerAfterAd
                          : player().isLoopLevel() ? UserDataHandle::topLevelAfterAd
                                                   : UserDataHandle::mainLevelAfterAd);
    ActivityData::Instance().adData.AddIVedioTimes();
    bus().PushEvent("EVENT_SHOW_INTERSTITIAL_VIDEO");
}

std::string LevelEndWindow::nextScene() const {
    if (player().openedLevel <= NotReturnMapLevel) {
        CurrentLevel = player().openedLevel;
        return "PlayNew";
    }
    FireBaseWarp::LevelOperation(CurrentLevel, "tomap");
    if (player().completedLevel == KwMapData::Instance().maxLevel) player().ChooseMap = MapPages::count();
    return MapPages::sceneName(player().ChooseMap);
}

void LevelEndWindow::CloseEndView() {
    if (!nextScene_.empty()) Transition::LoadLevel(nextScene_);
}

}  // namespace game
