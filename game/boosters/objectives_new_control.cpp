#include "game/boosters/objectives_new_control.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/home/first_scene.h"
#include "game/home/open_map.h"
#include "game/player/ad_rules.h"
#include "game/player/level_handle.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/player/user_data_handle.h"
#include "game/ui/goods/props_award_ctrl.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

using engine::EventSystem;
using engine::KwMapData;
using engine::Payload;
using engine::GameEnum::levelCategory;
using engine::GameEnum::levelDifficulty;
using engine::GameEnum::propsType;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

void hideBanner() {
    if (MyAdRotator::current && !levelsHaveBanners()) MyAdRotator::current->HideBanner();
}

}  // namespace

DESCRIBE(ObjectivesNewControl) {
    using C = ObjectivesNewControl;
    c.field("LevelNumberText", &C::LevelNumberText_).field("startBtnText", &C::startBtnText_);
    c.field("Stars", &C::Stars_)
        .field("TargetList", &C::TargetList_)
        .field("icons", &C::icons_)
        .field("boosters", &C::boosters_);
    c.field("Hard", &C::Hard_).field("VeryHard", &C::VeryHard_).field("AgainstTime", &C::AgainstTime_);
    c.field("GuideHand", &C::GuideHand_).field("InfiniteLifeObj", &C::InfiniteLifeObj_);
    c.field("ItemInfoObj", &C::ItemInfoObj_);
    c.field("starGo", &C::starGo_).field("wayRoot", &C::wayRoot_).field("crown", &C::crown_);
    c.field("towerChest", &C::towerChest_);
    c.field("lostLife", &C::lostLife_).field("sadFox", &C::sadFox_);
    c.field("slider", &C::slider_).field("wayText", &C::wayText_);
    c.field("dropObj", &C::dropObj_).field("footer", &C::footer_);
    c.field("StarBtnObj", &C::StarBtnObj_).field("PlayGameADBtn", &C::PlayGameADBtn_);
    c.field("awardItemEffect", &C::awardItemEffect_).field("awardItemEffectIcon", &C::awardItemEffectIcon_);
    c.operation("PlayGameClick", &C::PlayGameClick).operation("PlayGameClickByAd", &C::PlayGameClickByAd);
}

const engine::EventTable<ObjectivesNewControl> ObjectivesNewControl::events = {
    {"PROPS_ICON_ONCLICK_TIPS",
     [](ObjectivesNewControl& window, const Payload& p) { window.showTip(p[0].as<propsType>()); }},
    // From a tutorial, in place of the player.
    {"PROPS_ICON_ONCLICK_USE",
     [](ObjectivesNewControl& window, const Payload& p) {
         if (PropsIcon* icon = window.iconOf(p[0].as<propsType>())) icon->OnButtonClick();
     }},
    // Whoever buys one here wants it in this level.
    {"EVENT_ON_BUY_PROP",
     [](ObjectivesNewControl& window, const Payload& p) {
         PropsIcon* icon = window.iconOf(p[0].as<propsType>());
         if (!icon) return;
         icon->choose();
         PropsAwardCtrl::Show(*icon, p[1].asInt());
     }},
    {"EVENT_AWARD_ADVIDEO_COMPLETE",
     [](ObjectivesNewControl& window, const Payload& p) {
         if (p[0].asText() == videoRequest) window.AdMobVideoBack();
     }},
};

void ObjectivesNewControl::onCreate() {
    events.registerFor(*this);
    KwMapData& map = KwMapData::Instance();
    map.beginChooseOne = map.beginChooseTwo = map.beginChooseThree = 0;
    map.haveAdDoubleMissile = false;
    player().beginAdItem.reset();
    player().showChoosedItem = false;
    object().get<Popup>()->closeCallBack = [this](bool) { leave(); };
}

void ObjectivesNewControl::onStart() {
    player().OpenedLevelWin = true;
    EventSystem::Instance().PushEvent("EVENT_FIRBASELOGEVENT_STRING", "s6_level_action_operation",
                                      player().GetOpendedLevel(), "leveltarget");
    const int level = engine::KwGameData::CurrentLevel;
    SetCollectMissionData(level, levelCategory_);
    show(LevelStartView::of(level, levelCategory_));
    const bool unlimited =
        levelCategory_ != levelCategory::tower && engine::Configure::Instance().timerInfinite() > 0;
    for (const Ref<Object>& mark : InfiniteLifeObj_) mark->setActive(unlimited);
    ShowAdPlayBtn(RozozaDoriData::Instance().IsVideoCanUseInLevel());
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

    const bool road = view.category == levelCategory::normal;
    const bool lifeLost = lost_ && LevelHandle::costsLife();
    starGo_->setActive(road && !lifeLost);
    lostLife_->setActive(road && lifeLost);
    sadFox_->setActive(lost_);
    wayRoot_->setActive(!road && view.way.all > 0);
    crown_->setActive(view.category == levelCategory::loop);
    towerChest_->setActive(view.category == levelCategory::tower);
    slider_->setValue(view.way.all > 0 ? float(view.way.done) / float(view.way.all) : 0);
    wayText_->setText(concat(view.way.done, "/", view.way.all));
    dropObj_->Show(view.drops);
    footer_->Show(view);
    if (std::ranges::all_of(icons_, &PropsIcon::beLocked, &Ref<PropsIcon>::get)) leaveOutBoosters();
}

// New players have none yet: the window is so much lower.
void ObjectivesNewControl::leaveOutBoosters() {
    constexpr float height = 310;
    for (const Ref<Object>& part : boosters_) part->setActive(false);
    LayoutRect& window = *object().rect();
    window.setSize({window.width(), window.height() - height});
}

void ObjectivesNewControl::onDisable() {
    if (OpenMap::current && OpenMap::current->acting()) OpenMap::current->ShowGuideHandFun();
}

void ObjectivesNewControl::UpdateStartBtnText() {
    for (const Ref<Text>& text : startBtnText_) text->setText("IDS_COMMON_LEVELLOST_WIN_1");
}

PropsIcon* ObjectivesNewControl::iconOf(propsType type) const {
    const auto icon = std::ranges::find(icons_, type, [](const Ref<PropsIcon>& i) { return i->type(); });
    return icon == icons_.end() ? nullptr : icon->get();
}

void ObjectivesNewControl::pointAt(const PropsIcon* icon) {
    constexpr Vec3 besideIcon{0.55f, -0.75f};
    GuideHand_->setActive(true);
    if (!handAtPlay_) handAtPlay_ = GuideHand_->localPosition();
    if (icon)
        GuideHand_->setPosition(icon->object().position() + besideIcon);
    else
        GuideHand_->setLocalPosition(*handAtPlay_);
}

void ObjectivesNewControl::showTip(propsType type) {
    if (const PropsIcon* icon = iconOf(type))
        ItemInfoObj_->PlayShow(
            Localization::With("IDS_COMMON_SHOPPROP_WIN_2_10", RozozaDoriData::unlockLevel(type)),
            icon->object());
}

bool ObjectivesNewControl::hasLife() const {
    const engine::Configure& lives = engine::Configure::Instance();
    return levelCategory_ == levelCategory::tower ? lives.goldLife() > 0 : lives.canPlay();
}

void ObjectivesNewControl::offerLives() const {
    if (levelCategory_ == levelCategory::tower)
        return EventSystem::Instance().PushEvent("EVENT_OPEN_GOLDLIFESHOP");
    if (!findObject("ShopLife2(Clone)"))
        PopupCreate::OpenPopup(Template("keys/windows/shopLife2"), false, "CanvasO");
}

void ObjectivesNewControl::PlayGameClick() {
    if (!hasLife()) return offerLives();
    if (!Transition::LoadLevel("PlayNew")) return;
    GuideHand_->setActive(false);
    player().levelCateGory = levelCategory_;
    if (player().isTowerLevel()) UserDataHandle::count(UserDataHandle::goldenDragonLevel);
    if (player().isLoopLevel()) UserDataHandle::count(UserDataHandle::crownLevel);
    takeBoosters();
    hideBanner();
}

// What the level places on its board, and whether it costs anything.
void ObjectivesNewControl::takeBoosters() const {
    KwMapData& map = KwMapData::Instance();
    int* const chosen[] = {&map.beginChooseOne, &map.beginChooseTwo, &map.beginChooseThree};
    player().PreItemFree = {};
    for (const Ref<PropsIcon>& icon : icons_) {
        if (!icon->beSelected()) continue;
        const auto i = size_t(icon->type());
        player().PreItemFree[i] = icon->IsFree();
        *chosen[i] = 1;
    }
}

// The play scene has nothing to show without a level.
void ObjectivesNewControl::leave() {
    if (player().CurrentSence == "PlayNew") {
        Transition::LoadLevel(FirstScene::mapOfLevel());  // which asks what was played
        return;
    }
    player().HardLevelId = 0;
    player().HardLevelName.clear();
}

}  // namespace game
