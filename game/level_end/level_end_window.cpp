#include "game/level_end/level_end_window.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/level_start_view.h"
#include "game/boosters/objectives_new_control.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/daily/double_coin_ad_control.h"
#include "game/home/first_scene.h"
#include "game/home/gift_control.h"
#include "game/home/map_pages.h"
#include "game/home/open_map.h"
#include "game/hooks.h"
#include "game/live/live_event.h"
#include "game/online/fire_base_warp.h"
#include "game/online/session_manager.h"
#include "game/player/ad_data.h"
#include "game/player/level_handle.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"
#include "platform/motion/tween.h"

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
    c.field("GoldText", &LevelEndWindow::GoldText_);
    c.field("goldTitle", &LevelEndWindow::goldTitle_);
    c.field("NewRecord", &LevelEndWindow::NewRecord_);
    c.field("Stars", &LevelEndWindow::Stars_);
    c.field("starRoot", &LevelEndWindow::starRoot_);
    c.field("crownRoot", &LevelEndWindow::crownRoot_);
    c.field("crowns", &LevelEndWindow::crowns_);
    c.field("StarBox", &LevelEndWindow::StarBox_);
    c.field("StarPer", &LevelEndWindow::StarPer_);
    c.field("StartEffectObj", &LevelEndWindow::StartEffectObj_);
    c.field("GuideHand", &LevelEndWindow::GuideHand_);
    c.field("FaildPic", &LevelEndWindow::FaildPic_);
    c.field("FaildLevel", &LevelEndWindow::FaildLevel_);
    c.field("jumpLevelPropCountText", &LevelEndWindow::jumpLevelPropCountText_);
    c.operation("OpenObjectivesNew", &LevelEndWindow::OpenObjectivesNew);
    c.operation("JumpLevelBtnOnClick", &LevelEndWindow::JumpLevelBtnOnClick);
    c.operation("StartBoxBtnClick", &LevelEndWindow::StartBoxBtnClick);
    c.operation("LevelEndWindowClickMap", &LevelEndWindow::LevelEndWindowClickMap);
}

namespace {

const Hooks::Fill coins(Hooks::resultCoins, []() -> Object* {
    const LevelEndWindow* result = LevelEndWindow::current.get();
    return result ? result->coinCounter() : nullptr;
});

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
int setting(std::string_view key) { return engine::Engine::Instance().engineConfig.GetInt(key); }

// Without those that an event's window is still to bring.
int coinsSeen() { return player().playerCoin() - LiveEvent::coinsToShow(); }

std::string levelName() { return LevelStartView::titleOf(CurrentLevel, player().levelCateGory); }

constexpr std::string_view boosterForVideo = "UI/LevelMap/AwardAd/AdProp";

int skipsOwned() {
    return RozozaDoriData::Instance().GetProp(engine::GameEnum::propsType::jumpLevel)->count();
}

}  // namespace

const engine::EventTable<LevelEndWindow> LevelEndWindow::events = {
    {"EVENT_OPEN_LEVEL_END_DLG",
     [](LevelEndWindow& w, const engine::Payload& p) { w.open(p[0].as<GameFunc::interstitialsType>()); }},
    {"EVENT_INTERSTITIAL_VIDEO_CLOSE", [](LevelEndWindow& w, const engine::Payload&) { w.CloseEndView(); }},
    {"EVENT_GET_COIN",
     [](LevelEndWindow& w, const engine::Payload&) {
         constexpr float time = 0.5f;
         if (w.coinCounter())
             countTo(w.GoldText_->object(), w.shownCoins_, LiveEvent::displayedCoins(), time,
                     [&w](int coins) { w.showCoins(coins); });
     }},
};

// It is shown while the board leaves, and the level's coins are credited after that.
void LevelEndWindow::onCreate() {
    events.registerFor(*this);
    current = this;
    coinsBefore_ = coinsSeen();
    if (MiniGamesConfig::IsGamesLevel)
        coinsBefore_ -= RozozaDoriData::Instance().LevelEndGold;  // paid already
    object().get<Popup>()->replaceClose = [this] { LevelEndWindowClickMap(); };
}

void LevelEndWindow::open(GameFunc::interstitialsType advert) {
    const Popup::SilentOpenings underTheJingle;
    interstitialsType_ = advert;
    if (KwMapData::Instance().gameMode() == GameModes::LevelCleared)
        StartCountScore();
    else
        endLost();
}

// --- a lost level ---

void LevelEndWindow::endLost() {
    engine::playSound("LevelLoseMusic");
    if (player().isTowerLevel()) {  // there is no other try
        object().setActive(false);
        return bus().PushEvent(
            "EVENT_QUIT_TOWER_LEVEL",
            std::make_shared<engine::UserEndData>(engine::GameManager::current->UserLevelEnd),
            engine::GameEnum::levelResult::lose);
    }
    FireBaseWarp::LevelOperation(CurrentLevel, "fail");
    LevelHandle::ReportLife();
    SessionManager::Instance().OnMissionFailed();
    if (skipsOwned() > 0 && CurrentLevel == player().openedLevel && !player().isLoopLevel())
        offerSkip();
    else
        OpenObjectivesNew();
}

void LevelEndWindow::offerSkip() {
    object().get<Popup>()->replaceClose = [this] { OpenObjectivesNew(); };
    object().get<Popup>()->Open();
    FaildLevel_->setText(levelName());
    jumpLevelPropCountText_->setText(std::to_string(skipsOwned()));
    FaildPic_->setActive(true);
}

void LevelEndWindow::JumpLevelBtnOnClick() {
    const Callback skip = [self = Ref<LevelEndWindow>(this)] {
        if (self) self->JumpLevel();
    };
    bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE",
                    Localization::With("IDS_JUMP_LEVEL_1", CurrentLevel), "", skip);
}

void LevelEndWindow::JumpLevel() {
    if (skipsOwned() < 1 || !nextScene_.empty()) return;
    RozozaDoriData::Instance().ChangePropsCount(engine::GameEnum::propsType::jumpLevel, -1, 0);
    LevelHandle::SkipLevel();
    allowClick_ = true;
    LevelEndWindowClickMap();
}

bool LevelEndWindow::offersBoosterForVideo() const {
    return setting("OneLevelFailPlayVideoMax") > engine::Configure::Instance().OneLevelFailPlayVideoCur &&
           setting("OneLevelFailMax") <= engine::KwGameData::GetLevelFaildCount() &&
           RozozaDoriData::Instance().IsAdReady();
}

void LevelEndWindow::OpenObjectivesNew() {
    object().setActive(false);
    if (offersBoosterForVideo()) {
        ++engine::Configure::Instance().OneLevelFailPlayVideoCur;
        PopupCreate::OpenPopup(Template(boosterForVideo), true);
    } else {
        OpenStartWindow();
    }
}

void LevelEndWindow::OpenStartWindow() {
    const Template startWindow("UI/LevelMap/LevelStart/ObjectivesNew");
    auto& again = *PopupCreate::OpenPopup(startWindow, true, "CanvasO")->get<ObjectivesNewControl>();
    again.SetLevelCategory(player().levelCateGory);
    again.UpdateStartBtnText();
    again.ShowLoss();
    LevelEvent::showLosses();
}

// --- a won level ---

void LevelEndWindow::StartCountScore() { start(CountScore()); }

Sequence LevelEndWindow::CountScore() {
    constexpr int scoreSteps = 25, coinSteps = 18;
    constexpr float usualRecordTime = 1.5f;
    const int coins = coinsSeen() - coinsBefore_;

    engine::playSound("LevelWonMusic");
    FireBaseWarp::LevelOperation(CurrentLevel, "suc");
    LevelNumberText2_->setText(levelName());
    starRoot_->setActive(!player().isLoopLevel());
    crownRoot_->setActive(player().isLoopLevel());
    showStarBox();
    showCoins(LiveEvent::displayedCoins());
    goldTitle_->setActive(coins > 0);
    object().get<Popup>()->Open();
    winUI_->setActive(true);
    start(countUp(LevelNumber_, std::clamp(KwMapData::Instance().score, 0, 999999), scoreSteps));
    if (coins > 0) start(countUp(goldText_, coins, coinSteps));
    allowClick_ = true;

    co_await seconds(0.8);
    const RozozaDoriData& result = RozozaDoriData::Instance();
    const size_t stars = size_t(std::clamp(result.levelStarNum, 1, 3));
    const std::vector<Ref<Object>>& marks = player().isLoopLevel() ? crowns_ : Stars_;
    for (size_t i = 0; i < stars; ++i) {
        marks.at(i)->setActive(true);
        co_await seconds(StarShowTime);
    }
    co_await seconds(stars <= NewRecordTime.size() ? NewRecordTime[stars - 1] : usualRecordTime);
    NewRecord_->setActive(result.isLevelFirstPass);
}

Sequence LevelEndWindow::countUp(Ref<Text> label, int number, int steps) {
    const int step = std::max(number / steps, 1);
    label->setText("0");
    co_await seconds(ScoreShowTime + 1.8);
    engine::playSound("UI_CoinCount", engine::SoundWay::solo);
    for (int shown = 0; shown < number;) {
        co_await seconds(LevelNumberAttTime);
        shown = std::min(shown + step, number);
        label->setText(std::to_string(shown));
    }
}

void LevelEndWindow::showCoins(int coins) {
    shownCoins_ = coins;
    GoldText_->setText(std::to_string(coins));
}

Object* LevelEndWindow::coinCounter() const {
    return GoldText_->object().activeInTree() ? GoldText_->object().parent() : nullptr;
}

void LevelEndWindow::showStarBox() {
    const StarAwardInfo* next = ConfigManager::Instance().starAwardConfMan.GetInfo(player().startAwardId);
    const bool shown = next && next->starCount > 0 && !player().isTowerLevel();
    StarBox_->setActive(shown);
    if (!shown) return;
    StarPer_->fill = std::min(float(player().StarAllNumber()) / float(next->starCount), 1.0f);
    StartEffectObj_->setActive(StarPer_->fill >= 1);
}

void LevelEndWindow::StartBoxBtnClick() {
    if (StarPer_->fill < 1) return;
    StartEffectObj_->setActive(false);
    const Ref<Object> chests = PopupCreate::OpenPopup(Template(OpenMap::starChests), false, "CanvasH");
    start(pointToNext(chests));
}

// The first chest is opened here.
Sequence LevelEndWindow::pointToNext(Ref<Object> chests) {
    constexpr int levelAfter = 5;
    co_await until([chests] { return !chests && !GiftControl::anyLeft(); });
    showStarBox();
    GuideHand_->setActive(player().openedLevel == levelAfter);
}

void LevelEndWindow::LevelEndWindowClickMap() {
    if (!allowClick_ || player().WaitLoading()) return;
    allowClick_ = false;
    nextScene_ = nextScene();
    KwMapData::Instance().setGameMode(GameModes::Quit);
    const bool video = interstitialsType_ == GameFunc::interstitialsType::video;
    DoubleCoinAdControl::levelHadVideo = video;
    if (!video) return CloseEndView();
    UserDataHandle::count(player().isTowerLevel()  ? UserDataHandle::towerAfterAd
                          : player().isLoopLevel() ? UserDataHandle::topLevelAfterAd
                                                   : UserDataHandle::mainLevelAfterAd);
    AdData::Instance().AddIVedioTimes();
    bus().PushEvent("EVENT_SHOW_INTERSTITIAL_VIDEO");
}

std::string LevelEndWindow::nextScene() const {
    if (engine::GameConfig::Instance().isQA && engine::Configure::Instance().repeatLevel == 1)
        return "PlayNew";
    if (player().openedLevel <= NotReturnMapLevel) {
        CurrentLevel = player().openedLevel;
        return "PlayNew";
    }
    FireBaseWarp::LevelOperation(CurrentLevel, "tomap");
    if (player().completedLevel == KwMapData::Instance().maxLevel) player().ChooseMap = MapPages::count();
    return FirstScene::mapOfLevel();
}

void LevelEndWindow::CloseEndView() {
    if (!nextScene_.empty()) Transition::LoadLevel(nextScene_, player().isTowerLevel() ? "tower" : "");
}

}  // namespace game
