// What a level's button does by itself when the map opens: it shows the stars just won, lets the marker walk
// on, and waits for everything that the map shows in between.
#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/daily/double_coin_ad_control.h"
#include "game/home/game_global_data.h"
#include "game/home/map_pages.h"
#include "game/map/level_stars_effect.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/online/fire_base_warp.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace game {

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::Configure& configure() { return engine::Configure::Instance(); }

// They begin when the loading picture is gone.
bool starsFlying() {
    return player().WaitLoading() || MapScene::instance->LevelStarsEffect->object().active();
}

using enum engine::GameEnum::switchType;
constexpr std::array collecting{
    collectJewelMission, makePowerUpJewelMission, moonAward, season,    goldenPigCoin,
    snailRacing,         GoldenCupRace,           GemVault,  LevelRush, Merge};

bool gameFinished() { return player().completedLevel >= engine::KwMapData::Instance().maxLevel; }

}  // namespace

// The marker stands here already.
Sequence UILevel::ProcessClick() {
    MapScene& map = *MapScene::instance;
    co_await nextFrame();
    co_await until([] { return !starsFlying(); });
    if (player().isTowerLevel()) co_await map.start(map.AutoOpenPopup_WaitTime());  // its window comes first
    showStarsLeft();
    if (RozozaDoriData::Instance().LevelEndGold > 0) co_await map.start(map.UpdateLevelEndGold());
    co_await map.start(map.showLevelGains(collecting));  // a level may have been won again
    co_await map.start(map.UpgradeConstruction(this));
    co_await map.start(map.AutoOpenActivity_AfterOpening());
    co_await map.start(map.AutoOpenActivity_BeforeNextLevel());
    if (!GameGlobalData::Instance().isFirstEnterMapScene) co_return;
    GameGlobalData::Instance().isFirstEnterMapScene = false;
    if (const int purchases = Settings::shared().getInt(FireBaseWarp::PAY_TIMES); purchases > 0)
        FireBaseWarp::FireBaseLogEvent(FireBaseWarp::PAY_TIMES, purchases, engine::KwGameData::CurrentLevel);
    map.start(map.AutoOpenActivity_AfterGameLaunch());
}

// Those that the last page didn't get to show.
void UILevel::showStarsLeft() {
    if (const int left = player().PassLevelAddStarNum; left > 0)
        MapScene::instance->ShowStarFlyToBtnAnim(left, *this);
}

Sequence UILevel::ShowStarEffect() {
    MapScene& map = *MapScene::instance;
    co_await until([] { return !player().WaitLoading(); });
    const int count = player().GetLevelStar(level);
    if (count > 0) map.LevelStarsEffect->PlayAni(count, *this);
    // The last level of its page: the next one is on another page.
    if (player().openedLevel - 1 == level && level == MapPages::lastLevel(map.page())) {
        player().returnMap = true;
        start(MovePersonToNextMap());
    }
}

// The coins and the building go on while the marker walks, unless a video may double the coins first.
Sequence UILevel::showResults() {
    MapScene& map = *MapScene::instance;
    if (DoubleCoinAdControl::isOffered()) {
        const Object& toTopBar = map.LevelStarsFlyToBtn->object();
        co_await until([&] { return !starsFlying() && !toTopBar.active(); });
        giftsWait_.reset();
        PopupCreate::OpenOnce("UI/Daily/DoubleCoinAd", "CanvasH");
        ++map.openedByItself;
        co_await map.start(map.AutoOpenPopup_WaitTime());
    }
    map.start(map.UpdateLevelEndGold());
    co_await until([] { return !starsFlying(); });
    showStarsLeft();
    building_ = map.start(map.UpgradeConstruction(this));
    const SequenceHandle gains = map.start(map.showLevelGains(collecting));
    giftsWait_.reset();  // until the gains are shown
    co_await gains;
}

// The marker hops along the road.
Sequence UILevel::walk(Vec3 from, Vec3 to) {
    constexpr int hops = 2, steps = 14;
    constexpr float height = 80;
    const auto beside = [](Vec3 place) { return place.x - MapPages::roadX(place.y); };
    Object& person = *MapScene::instance->Person;
    const Ref<ClipPlayer> figure = person.getInChildren<ClipPlayer>();
    for (int hop = 0; hop < hops; ++hop) {
        figure->play("hop");
        engine::playSound(hop ? "MapHop2Sound" : "MapHop1Sound", engine::SoundWay::repeat);
        for (int i = 1; i <= steps; ++i) {
            const float inHop = float(i) / steps, way = (float(hop) + inHop) / hops;
            const float y = from.y + (to.y - from.y) * way;
            const float x = MapPages::roadX(y) + beside(from) + (beside(to) - beside(from)) * way;
            person.setLocalPosition({x, y + personHeight + height * 4 * inHop * (1 - inHop), 0});
            co_await nextFixedStep();
        }
    }
    figure->play("breathe");
}

// One window follows another until the level's own: the map doesn't light up in between.
Sequence UILevel::stayDark() {
    const MapScene& map = *MapScene::instance;
    for (; map.uiLevelInMovingPerson; co_await nextFrame())
        if (Popup* top = PopupManager::Instance().top(); top && top->closing()) top->keepDark();
}

Sequence UILevel::MovePerson() {
    MapScene& map = *MapScene::instance;
    map.uiLevelInMovingPerson = true;
    giftsWait_.emplace();
    // From the page before this one it comes by way of the signpost.
    const bool enters = player().openedLevel - 1 == MapPages::lastLevel(map.page() - 1);
    const Vec3 here = object().localPosition();
    const Vec3 from = enters && map.FrontMapBtn ? map.FrontMapBtn->localPosition() : configure().OldPos;
    if (!gameFinished()) show(MAP_LEVEL_STATUS::LOCKED);
    place(from);
    map.location->setActive(false);
    co_await until([] { return !player().WaitLoading(); });
    co_await nextFrame();
    map.ShowGuideHandStop();
    if (enters) co_await map.start(map.ShowMapMovingAni());
    co_await start(showResults());

    if (!gameFinished()) {
        show(MAP_LEVEL_STATUS::CURRENT);
        clone(engine::EngineAssetManager::Instance().GetPrefab("levelOpenEffect"), &object());
        engine::playSound("MapLevelOpenSound");
        co_await start(walk(from, here));
    }
    place(here);
    map.location->setActive(true);
    giftEffect_->setActive(false);
    configure().OldPos = here;
    curLevelEffect_->setActive(difficulty_ == engine::GameEnum::levelDifficulty::easy);

    if (!gameFinished()) start(stayDark());
    co_await map.start(map.ShowNewHardLevel());
    co_await until([this, &map] { return !map.inLevelEndCollectGold && !building_.running(); });
    co_await map.start(map.AutoOpenActivity_AfterOpening());
    co_await map.start(map.AutoOpenActivity_AfterLevelComplete());
    co_await map.start(map.AutoOpenActivity_BeforeNextLevel());
    co_await map.start(map.AutoOpenPopup_WaitTime());
    co_await until([&map] { return gameClock().now() >= map.tasksCounted; });
    player().IsOpenAuto = false;
    map.uiLevelInMovingPerson = false;
    if (!gameFinished() && !map.boxOpened()) LevelClick();
}

Sequence UILevel::MovePersonToNextMap() {
    MapScene& map = *MapScene::instance;
    map.uiLevelInMovingPerson = true;
    const Vec3 from = object().localPosition();
    place(from);
    co_await nextFrame();
    co_await start(showResults());
    co_await start(walk(from, map.NextMapBtn->localPosition()));
    co_await until([this] { return !building_.running(); });
    co_await map.start(map.AutoOpenPopup_WaitTime());
    map.uiLevelInMovingPerson = false;
    map.openPage(map.page() + 1);
}

// The level's start window follows the gift.
Sequence UILevel::WaitShowGuide() {
    MapScene& map = *MapScene::instance;
    co_await seconds(0.5);
    co_await map.start(map.AutoOpenPopup_WaitTime());
    openStartWindow();
}

}  // namespace game
