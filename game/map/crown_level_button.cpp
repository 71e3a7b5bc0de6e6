#include "game/map/crown_level_button.h"

#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/home/game_global_data.h"
#include "game/home/gift_control.h"
#include "game/home/map_pages.h"
#include "game/live/places.h"
#include "game/map/map_scene.h"
#include "game/online/kw_server_game_data.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CrownLevelButton) {
    using C = CrownLevelButton;
    c.field("loopLevelnumber", &C::loopLevelnumber_).field("crownRankText", &C::crownRankText_);
    c.field("wayText", &C::wayText_).field("rank", &C::rank_).field("way", &C::way_);
    c.field("crown", &C::crown_).field("chest", &C::chest_).field("goods", &C::goods_);
    c.operation("LevelClick", &C::LevelClick).operation("RankClick", &C::RankClick);
    c.operation("ChestClick", &C::ChestClick).operation("RoadClick", &C::RoadClick);
}

namespace {

LoopLevelData& data() { return LoopLevelData::Instance(); }
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

}  // namespace

void CrownLevelButton::onStart() {
    start(MovePerson());
    refresh();
}

// A new period may have begun meanwhile.
void CrownLevelButton::onUpdate() {
    constexpr double often = 0.5;
    if (gameClock().now() - refreshed_ >= often) refresh();
}

void CrownLevelButton::refresh() {
    refreshed_ = gameClock().now();
    data().inCrownMap = 1;
    if (!CrownLevels::showsMap()) return RoadClick();  // they have closed
    data().GetNextLoopLevelId();
    loopLevelnumber_->setText(Localization::With("IDS_COMMON_LOOPLEVEL_1", data().curLevelIndex.get()));
    const int place = Kw_ServerGameData::Instance().curCrownGroupRank;
    rank_->setActive(CrownLevels::areRanked());
    crownRankText_->setText(place > 0 ? std::to_string(place) : "-");
    showChest();
}

void CrownLevelButton::showChest() {
    const LoopLevelData::Way way = data().nextAward();
    way_->setValue(way.all > 0 ? float(way.done) / float(way.all) : 0);
    wayText_->setText(concat(way.done, " / ", way.all));
    if (data().GetAwards().empty())
        chest_->stop();
    else if (!chest_->playing())
        chest_->play("Ready");
    if (std::exchange(shownChest_, data().crownUsedCount) == data().crownUsedCount) return;
    destroyChildren(*goods_);
    Places::showGoods(*goods_, LoopLevelAwardConfMan::Instance().GetInfo(data().crownUsedCount).awardItems);
}

Sequence CrownLevelButton::MovePerson() {
    using enum engine::GameEnum::switchType;
    constexpr std::array collecting{collectJewelMission,
                                    makePowerUpJewelMission,
                                    moonAward,
                                    season,
                                    snailRacing,
                                    TurkeyDinner,
                                    GemVault,
                                    GoldenCupRace,
                                    LevelRush,
                                    Merge};
    MapScene& map = *MapScene::instance;
    co_await until([] { return !player().WaitLoading(); });
    co_await seconds(0.5);
    const bool won = data().passLevelAddCrownNum > 0;
    const bool hasLeftLevel = player().isLoopLevel() && !won;  // he wants something else now
    map.start(map.UpdateLevelEndGold());
    co_await start(collectCrowns());
    co_await map.start(map.showLevelGains(collecting));
    co_await map.start(map.AutoOpenActivity_AfterOpening());
    if (std::exchange(GameGlobalData::Instance().isFirstEnterMapScene, false))
        co_await map.start(map.AutoOpenActivity_AfterGameLaunch());
    else if (won)
        co_await map.start(map.AutoOpenActivity_AfterLevelComplete());
    co_await map.start(map.AutoOpenActivity_BeforeNextLevel());
    co_await map.start(map.AutoOpenPopup_WaitTime());
    if (!pressed_ && !hasLeftLevel) CrownLevels::play();
}

// One after the other they fill the way to the next chest, which opens when it is full.
Sequence CrownLevelButton::collectCrowns() {
    static constexpr std::string_view sounds[] = {"getCrown1", "getCrown2", "getCrown3"};
    constexpr double apart = 0.35, flight = 0.6;
    int& flying = data().passLevelAddCrownNum;
    const int crowns = flying;
    for (int i = 0; i < crowns; ++i) {
        Object* crown = clone(Template("UI/LevelMap/EventDrop"), object().parent());
        crown->get<Image>()->picture = Picture("crown");
        crown->setPosition(MapScene::instance->Person->position());
        flyArc(*crown, crown_->position(), 1, 0,
               [self = Ref<CrownLevelButton>(this), flown = Ref<Object>(crown), sound = sounds[i % 3]] {
                   if (flown) destroy(flown.get());
                   if (!self) return;
                   data().passLevelAddCrownNum = std::max(data().passLevelAddCrownNum - 1, 0);
                   engine::playSound(sound);
                   bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
                   self->crown_->get<ClipPlayer>()->play("Collect");
                   self->showChest();
               });
        co_await seconds(apart);
    }
    co_await until([] { return data().passLevelAddCrownNum == 0; });
    if (crowns > 0) co_await seconds(flight);
    ChestClick();
    co_await until([] { return !GiftControl::anyLeft(); });
    showChest();
}

void CrownLevelButton::ChestClick() {
    data().takeAwards();
    showChest();
}

void CrownLevelButton::LevelClick() {
    if (player().WaitLoading() || data().passLevelAddCrownNum > 0) return;
    pressed_ = true;
    CrownLevels::play();
}

void CrownLevelButton::RankClick() {
    constexpr int crowns = 1, group = 1;
    bus().PushEvent("EVENT_OPEN_CROWNRANKING", crowns, group);
}

void CrownLevelButton::RoadClick() { MapScene::instance->openPage(MapPages::pageOf(player().openedLevel)); }

}  // namespace game
