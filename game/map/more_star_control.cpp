#include "game/map/more_star_control.h"

#include <algorithm>

#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/events/rankings/crown_ranking_dlg_control.h"
#include "game/home/gift_control.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/online/fire_base_warp.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"
#include "platform/ui/layouts.h"

namespace game {

DESCRIBE(MoreStarControl) {
    using C = MoreStarControl;
    c.field("goods", &C::goods_).field("chest", &C::chest_).field("ChestAnim", &C::ChestAnim_);
    c.field("StarRed", &C::StarRed_).field("StarRedText", &C::StarRedText_);
    c.field("starSlider", &C::starSlider_).field("starSliderText", &C::starSliderText_);
    c.field("collectAllText", &C::collectAllText_).field("GetAllStarText", &C::GetAllStarText_);
    c.field("levels", &C::levels_).field("rows", &C::rows_);
    c.field("starRankingGo", &C::starRankingGo_).field("starRankText", &C::starRankText_);
    c.operation("AwardChestControlOpen", &C::AwardChestControlOpen);
    c.operation("OpenStarRankingDlg", &C::OpenStarRankingDlg);
}

DESCRIBE(MoreStarLevelBtnControl) {
    using C = MoreStarLevelBtnControl;
    c.field("diffcultImage", &C::diffcultImage_).field("LevelNum", &C::LevelNum_);
    c.field("Star1", &C::Star1_).field("Star2", &C::Star2_);
    c.operation("LevelBtnClick", &C::LevelBtnClick);
}

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
const StarAwardConfMan& chests() { return ConfigManager::Instance().starAwardConfMan; }

}  // namespace

void MoreStarControl::onStart() {
    const int place = Kw_ServerGameData::Instance().starRank;
    starRankingGo_->setActive(CrownRankingDlgControl::starsAreRanked());
    starRankText_->setText(place >= 1 && place <= Kw_ServerGameData::lastShownPlace ? std::to_string(place)
                                                                                    : "-");
    if (MapScene::instance) {
        showLevels();
    } else {
        LayoutRect& window = *object().rect();
        window.setSize({window.width(), window.height() - levels_->rect()->height()});
        levels_->setActive(false);
    }
    updateChestStatus();
}

void MoreStarControl::showLevels() {
    constexpr int most = 3;
    const Template button("UI/LevelMap/StarAward/StarLevel");
    for (int level = 1; level <= player().completedLevel; ++level)
        if (const int stars = player().GetLevelStar(level); stars < most)
            clone(button, rows_.get())->get<MoreStarLevelBtnControl>()->SetInfo(stars, level);
    GetAllStarText_->object().setActive(rows_->childCount() == 0);
    GetAllStarText_->setText(Localization::With("IDS_COMMON_STARAWARD_WIN_2", player().StarAllNumber()));
    fitLevels();
}

// The window is no higher than what it holds; many levels scroll.
void MoreStarControl::fitLevels() {
    constexpr float edges = 24, ofText = 200;
    const float needed = edges + std::max(rows_->get<GridLayout>()->preferredSize().y, ofText);
    const float spare = levels_->rect()->height() - needed;
    LayoutRect& window = *object().rect();
    if (spare > 0) window.setSize({window.width(), window.height() - spare});
}

// After the last chest it stays as it was.
void MoreStarControl::updateChestStatus() {
    const StarAwardInfo* next = chests().GetInfo(player().startAwardId);
    if (!next) return StarRed_->setActive(false);
    const StarAwardInfo* last = chests().GetInfo(player().startAwardId - 1);
    const int stars = player().StarAllNumber(), needed = int(next->starCount);
    const int before = last ? int(last->starCount) : 0,
              ready = chests().GetCanGetAwardCount(stars, next->starCount);
    StarRed_->setActive(ready > 0);
    StarRedText_->setText(std::to_string(ready));
    if (ready == 0)
        ChestAnim_->stop();
    else if (!ChestAnim_->playing())
        ChestAnim_->play("Starmore_box");
    starSlider_->setValue(float(stars - before) / float(std::max(needed - before, 1)));
    starSliderText_->setText(concat(std::min(stars, needed), " / ", needed));
    collectAllText_->setText(stars >= needed
                                 ? "IDS_COMMON_STARAWARD_WIN_6"
                                 : Localization::With("IDS_COMMON_STARAWARD_WIN_4", needed - stars));
}

void MoreStarControl::AwardChestControlOpen() {
    const int chest = player().startAwardId;
    const StarAwardInfo* next = chests().GetInfo(chest);
    if (!next || GiftControl::anyLeft()) return;
    if (player().StarAllNumber() < int(next->starCount))
        return goods_->ShowShortly(next->awardItemList, chest_->toWorld({0, -100, 0}));
    player().SaveStartAwardId(chest + 1);
    GiftControl::Give({.window = rewardChest,
                       .goods = next->awardItemList,
                       .source = engine::GameEnum::OutputType::star,
                       .title = "IDS_UI_STAR_CHEST"});
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_STARAWARD, chest + 1, 0);
    UserDataHandle::count(UserDataHandle::starReward);
    if (MapScene* map = MapScene::instance.get()) map->updateStarAward();
    updateChestStatus();
}

void MoreStarControl::OpenStarRankingDlg() {
    engine::EventSystem::Instance().PushEvent("EVENT_OPEN_CROWNRANKING", 0, 0);
}

void MoreStarLevelBtnControl::SetInfo(int star, int level) {
    level_ = level;
    Star1_->setActive(star > 0);
    Star2_->setActive(star > 1);
    LevelNum_->setNumber(level);
    const auto* info = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level);
    diffcultImage_->picture = levelPicture(MAP_LEVEL_STATUS::CURRENT,
                                           info ? info->difficulty : engine::GameEnum::levelDifficulty{});
}

void MoreStarLevelBtnControl::LevelBtnClick() {
    if (player().WaitLoading()) return;
    MapScene& map = *MapScene::instance;
    if (!engine::Configure::Instance().canPlay()) return map.LifeButtonClick();
    engine::Configure::Instance().level = engine::KwGameData::CurrentLevel = level_;
    findComponent<MoreStarControl>()->object().get<Popup>()->Close();
    map.ObjectivesButtonClick();
}

}  // namespace game
