#include "game/map/buildings/construction.h"

#include "engine/core/event_system.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/map/map_scene.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/storage/settings.h"

namespace game {

DESCRIBE(Construction) {
    using C = Construction;
    c.field("constructIndex", &C::constructIndex).field("ani", &C::ani_).field("pictures", &C::pictures_);
    c.field("box", &C::box_).field("getAwardBtn", &C::getAwardBtn_).field("award", &C::award_);
    c.field("game", &C::game_).field("take", &C::take_);
    c.field("Hammer", &C::Hammer_).field("variationProbability", &C::variationProbability_);
    c.operation("OnIdleEnd", &C::OnIdleEnd).operation("OnGiftBoxClick", &C::OnGiftBoxClick);
    c.operation("OnConstructAwardBtnClick", &C::OnConstructAwardBtnClick);
}

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
ConstructAwardConfMan& awards() { return ConfigManager::Instance().constructAwardConfMan; }

// Numbers of goods above these name a level to play.
constexpr int miniGames = 8000, goldLevels = 9000;

// The stages at which each part of a building is there.
struct Part {
    std::string_view name;
    int from, to;
};
constexpr Part parts[] = {{"Site", 0, 0},     {"Base", 1, 1}, {"Walls", 2, 4},
                          {"Scaffold", 2, 3}, {"Roof", 3, 4}, {"Trim", 4, 4}};

// The building that stands in one land only.
constexpr int landmark = 2;
constexpr std::string_view landmarkParts[] = {"houseWalls_", "houseRoof_", "houseTrim_"};

}  // namespace

int Construction::stageOf(int building, int levels) {
    return std::clamp(levels - building * lastStage, 0, lastStage);
}

const engine::EventTable<Construction> Construction::events = {
    {"EVENT_UPDATE_AWARD_BTN",
     [](Construction& c, const engine::Payload& p) {
         if (p[0].asInt() == c.awardId()) c.BuildConstruct(c._curLevel, false);
     }},
};

void Construction::onCreate() { events.registerFor(*this); }
void Construction::onDestroy() { events.unregisterFor(*this); }

void Construction::onStart() {
    const std::string& land = MapScene::instance->land;
    const std::string number = std::to_string(constructIndex + 1);
    std::string names[] = {concat("housePlot_", land), concat("houseWalls", number),
                           concat("houseRoof", number, "_", land), concat("houseTrim", number)};
    if (constructIndex == landmark)
        for (size_t i = 0; i < std::size(landmarkParts); ++i) names[i + 1] = concat(landmarkParts[i], land);
    for (size_t i = 0; i < pictures_.size(); ++i) pictures_[i]->picture = Picture(names[i]);
}

void Construction::BuildConstruct(int constructLevel, bool showAnimation) {
    _curLevel = constructLevel;
    for (const Part& part : parts)
        object().child(part.name)->setActive(constructLevel >= part.from && constructLevel <= part.to);
    box_->setActive(constructLevel == lastStage && !awardTaken());
    getAwardBtn_->setActive(false);
    if (showAnimation && constructLevel > 0)
        ani_->play(concat("UPTO", constructLevel));
    else
        ani_->play("Idle");
}

void Construction::OnIdleEnd() {
    const bool varies = Random::shared().range(0.0f, 1.0f) <= variationProbability_;
    ani_->play(varies && _curLevel == lastStage ? "RandomIdle" : "Idle");
}

void Construction::OnGiftBoxClick() {
    if (_curLevel != lastStage || getAwardBtn_->active()) return;
    engine::playSound("buttonClick");
    ani_->play("Click");
    UpdateConAwardBtn();
    MapScene& map = *MapScene::instance;
    map.ScrollContent(map.scrollPositionOf(object()));  // no other button covers the award there
}

// The level that finishes the building.
int Construction::awardId() const { return MapScene::instance->page() * 20 + constructIndex * 4 - 16; }

bool Construction::awardTaken() const {
    return Settings::shared().getInt(platform::format("{0}_ConstructAwardIsGet", awardId())) == 1;
}

void Construction::UpdateConAwardBtn() {
    const auto* goods = awards().GetInfo(MapScene::instance->page());
    const bool has = goods && constructIndex < int(goods->size());
    if (has) {
        const engine::GameItemConf& good = (*goods)[constructIndex];
        const bool isGame = good.id > miniGames;
        award_->object().setActive(!isGame);
        game_->setActive(isGame);
        if (!isGame) award_->SetInfo(good);
        take_->setText(isGame ? "IDS_UI_PLAY" : "IDS_COMMON_STARAWARD_WIN_7");
    }
    getAwardBtn_->setActive(has && !awardTaken());
}

void Construction::OnConstructAwardBtnClick() {
    if (!awardTaken()) GetConstructAward();
}

void Construction::GetConstructAward() {
    const engine::GameItemConf good = (*awards().GetInfo(MapScene::instance->page()))[constructIndex];
    awards().tryGetConAwardLevelId = awardId();
    if (good.id > goldLevels) {
        bus().PushEvent("EVENT_GOLDLEVEL_TIP", good.id);
    } else if (good.id > miniGames) {
        bus().PushEvent("EVENT_MINIGAMES_TIP", good.id);
    } else {
        awards().SaveGetConAward();
        GiftControl::Give({.goods = {good}, .source = engine::GameEnum::OutputType::glodLevel});
    }
}

}  // namespace game
