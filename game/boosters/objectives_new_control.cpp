#include "game/boosters/objectives_new_control.h"

#include "engine/board/kw_map_data.h"
#include "engine/board/level_summary.h"
#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/flow/rozoza_dori_data.h"
#include "game/map/map_pages.h"
#include "game/map/map_scene.h"
#include "game/online/user_data_handle.h"
#include "game/ui/localization.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"

namespace game {

using engine::EventSystem;
using engine::KwMapData;
using engine::Payload;
using engine::GameEnum::levelCategory;
using engine::GameEnum::levelDifficulty;
using engine::GameEnum::propsType;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

}  // namespace

LevelStartView LevelStartView::of(int level, levelCategory category) {
    constexpr int guidedLevels = 5;
    LevelStartView view;
    view.title = Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", level);
    if (category == levelCategory::normal)
        if (const auto* info = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level))
            view.difficulty = info->difficulty;
    view.stars = std::clamp(player().GetLevelStar(level), 0, 3);
    view.showGuideHand = view.stars == 0 && player().openedLevel <= guidedLevels;
    const engine::LevelSummary summary(level, category);
    view.againstTime = summary.TimeLimit > 0;
    for (const auto& [type, target] : summary.targetInfoDict)
        if (view.targets.size() < mostTargets) view.targets.push_back(target);
    return view;
}

DESCRIBE(ObjectivesNewControl) {
    using C = ObjectivesNewControl;
    c.field("LevelNumberText", &C::LevelNumberText_).field("startBtnText1", &C::startBtnText1_);
    c.field("Stars", &C::Stars_).field("TargetList", &C::TargetList_).field("icons", &C::icons_);
    c.field("Hard", &C::Hard_).field("VeryHard", &C::VeryHard_).field("AgainstTime", &C::AgainstTime_);
    c.field("GuideHand", &C::GuideHand_).field("InfiniteLifeObj", &C::InfiniteLifeObj_);
    c.field("ItemInfoObj", &C::ItemInfoObj_);
    c.operation("PlayGameClick", &C::PlayGameClick);
}

const engine::EventTable<ObjectivesNewControl> ObjectivesNewControl::events = {
    {"PROPS_ICON_ONCLICK_TIPS",
     [](ObjectivesNewControl& window, const Payload& p) { window.showTip(p[0].as<propsType>()); }},
};

void ObjectivesNewControl::onCreate() {
    events.registerFor(*this);
    KwMapData& map = KwMapData::Instance();
    map.beginChooseOne = map.beginChooseTwo = map.beginChooseThree = 0;
    map.haveAdDoubleMissile = false;
    player().beginAdItem = 0;
    player().showChoosedItem = false;
    object().get<Popup>()->closeCallBack = [this](bool) { leave(); };
}

void ObjectivesNewControl::onStart() {
    player().OpenedLevelWin = true;
    EventSystem::Instance().PushEvent("EVENT_FIRBASELOGEVENT_STRING", "s6_level_action_operation",
                                      player().GetOpendedLevel(), "leveltarget");
    show(LevelStartView::of(engine::KwGameData::CurrentLevel, levelCategory_));
    InfiniteLifeObj_->setActive(engine::Configure::Instance().timerInfinite() > 0);
}

void ObjectivesNewControl::show(const LevelStartView& view) {
    LevelNumberText_->setText(view.title);
    for (size_t i = 0; i < Stars_.size(); ++i) Stars_[i]->setActive(int(i) < view.stars);
    for (size_t i = 0; i < TargetList_.size(); ++i) {
        const bool used = i < view.targets.size();
        TargetList_[i]->object().setActive(used);
        if (used) TargetList_[i]->SetObstacleName(view.targets[i], "ObjectivesNew");
    }
    Hard_->setActive(view.difficulty == levelDifficulty::normal);
    VeryHard_->setActive(view.difficulty == levelDifficulty::hard);
    AgainstTime_->setActive(view.againstTime);
    GuideHand_->setActive(view.showGuideHand);
}

void ObjectivesNewControl::onDisable() {
    if (MapScene::instance && MapScene::instance->acting()) MapScene::instance->ShowGuideHandFun();
}

void ObjectivesNewControl::UpdateStartBtnText() { startBtnText1_->setText("IDS_COMMON_LEVELLOST_WIN_1"); }

void ObjectivesNewControl::showTip(propsType type) {
    for (const Ref<PropsIcon>& icon : icons_)
        if (icon->type() == type)
            ItemInfoObj_->PlayShow(
                Localization::With("IDS_COMMON_SHOPPROP_WIN_2_10", RozozaDoriData::unlockLevel(type)),
                icon->object());
}

void ObjectivesNewControl::PlayGameClick() {
    if (!engine::Configure::Instance().canPlay()) {
        if (!findObject("ShopLife2(Clone)"))
            PopupCreate::OpenPopup(engine::EngineAssetManager::Instance().GetPrefab("shopLife2"), false,
                                   "CanvasO");
        return;
    }
    if (!Transition::LoadLevel("PlayNew")) return;
    GuideHand_->setActive(false);
    player().levelCateGory = levelCategory_;
    if (player().isTowerLevel()) UserDataHandle::count(UserDataHandle::goldenDragonLevel);
    if (player().isLoopLevel()) UserDataHandle::count(UserDataHandle::crownLevel);
    takeBoosters();
}

// What the level places on its board, and whether it costs anything.
void ObjectivesNewControl::takeBoosters() const {
    KwMapData& map = KwMapData::Instance();
    int* const chosen[] = {&map.beginChooseOne, &map.beginChooseTwo, &map.beginChooseThree};
    player().PreItemFree = player().PreItemLimitedTime = {};
    for (const Ref<PropsIcon>& icon : icons_) {
        if (!icon->beSelected()) continue;
        const auto i = size_t(icon->type());
        player().PreItemFree[i] = icon->IsFree();
        *chosen[i] = 1;
    }
}

// The play scene has nothing to show without a level.
void ObjectivesNewControl::leave() {
    if (player().CurrentSence == "PlayNew") Transition::LoadLevel(MapPages::sceneName(player().ChooseMap));
}

}  // namespace game
