#include "game/events/gem_vault/gem_vault_popup_ctrl.h"

#include <algorithm>

#include "engine/core/engine_asset_manager.h"
#include "game/events/gem_vault/gem_vault_chest_ctrl.h"
#include "game/events/gem_vault/gem_vault_conf.h"
#include "game/events/gem_vault/gem_vault_guide_ctrl.h"
#include "game/events/gem_vault/gem_vault_wall_ctrl.h"
#include "game/live/event_time_text.h"
#include "game/ui/heads/head_tips_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(GemVaultPopupCtrl) {
    using C = GemVaultPopupCtrl;
    c.field("digging", &C::digging_).field("bricks", &C::bricks_).field("wall", &C::wall_);
    c.field("flights", &C::flightLayer_).field("endTip", &C::endTip_).field("lastTip", &C::lastTip_);
    c.field("chestRow", &C::chestRow_).field("chests", &C::chests_);
    c.field("progressSlider", &C::progressSlider_).field("currentSelected", &C::currentSelected_);
    c.field("awardPreview", &C::awardPreview_).field("pickaxeCountText", &C::pickaxeCountText_);
    c.field("pickaxeFrame", &C::pickaxeFrame_);
    c.field("time", &C::time_).field("timeText", &C::timeText_).field("revealAllBtn", &C::revealAllBtn_);
    c.field("guideCtrl", &C::guideCtrl_);
    c.operation("OnRevealAllBtnClick", &C::OnRevealAllBtnClick);
    c.operation("OnHelpBtnClick", &C::OnHelpBtnClick);
}

namespace {

GemVaultData& vault() { return GemVaultData::Instance(); }

}  // namespace

void GemVaultPopupCtrl::onStart() {
    buildStage();
    UpdatePickaxeCount();
    UpdateChestDisplay();
    object().get<Popup>()->closeCallBack = [](bool) {
        if (vault().isOver()) vault().EndPeriod();
    };
    if (vault().ShowedGuide == 0) startGuide();
}

// Its time may also run out while the player digs.
void GemVaultPopupCtrl::onUpdate() {
    if (!over_ && vault().isOver()) {
        over_ = true;
        timeText_->showOver();
    }
    lastTip_->setActive(over_ && vault().canDig());
    time_->setActive(!lastTip_->active());
}

void GemVaultPopupCtrl::buildStage() {
    const GemVaultInfo* stage = GemVaultConfMan::GetInfo(vault().Stage + 1);
    digging_->setActive(stage);
    endTip_->setActive(!stage);
    pickaxeFrame_->setActive(stage);
    if (!stage) return;
    const GemVaultWall wall = vault().wall();
    wall_->Show(*stage, wall);
    bricks_->Build(*stage, wall);
}

// About a gem behind two bricks: there are pickaxes for both.
void GemVaultPopupCtrl::startGuide() {
    vault().ShowedGuide = 1;
    const GemVaultWall wall = vault().wall();
    const auto gem = std::ranges::find(
        wall.gems, 2u, [&](const GemVaultRectangle& behind) { return wall.bricksOver(behind).size(); });
    if (gem == wall.gems.end() || !wall.broken.empty()) return OnHelpBtnClick();
    const std::vector<int> over = wall.bricksOver(*gem);
    guideCtrl_->ShowGuide(
        {&bricks_->brick(over[0]), &bricks_->brick(over[1]), &wall_->object(), chestRow_.get()},
        [this] { OnHelpBtnClick(); });
}

void GemVaultPopupCtrl::OnHelpBtnClick() { PopupCreate::OpenOnce("UI/Events/gemVaultHelp", "CanvasH2"); }

void GemVaultPopupCtrl::UpdateChestDisplay() {
    const int stage = vault().Stage, last = int(chests_.size()) - 1;
    for (int i = 0; i <= last; ++i) chests_[size_t(i)]->Init(i);
    change(*progressSlider_, &Slider::value, &Slider::setValue, std::min(float(stage) / float(last), 1.0f),
           0.4f);
    const Object& current = chests_[size_t(std::min(stage, last))]->object();
    currentSelected_->setLocalPosition({current.localPosition().x, currentSelected_->localPosition().y, 0});
}

void GemVaultPopupCtrl::UpdatePickaxeCount() {
    const bool all = vault().CanRevealAll();
    revealAllBtn_->setActive(all && !guideCtrl_->isShown());
    pickaxeCountText_->setText(all ? "MAX" : std::to_string(vault().PickaxeCount));
}

void GemVaultPopupCtrl::ShowAward(int chest, const Object& over) {
    const GemVaultInfo* stage = GemVaultConfMan::GetInfo(chest + 1);
    if (stage)
        awardPreview_->ShowShortly(stage->awardItemList, over.toWorld({0, over.rect()->height() / 2, 0}));
}

void GemVaultPopupCtrl::ShowLockTip() {
    if (std::exchange(_isLockTipShow, true)) return;
    Object* tip = clone(engine::EngineAssetManager::Instance().GetPrefab("itemOutputTip"), &object());
    tip->get<HeadTipsControl>()->SetTips("IDS_GEM_VAULT_21", [this] { _isLockTipShow = false; });
}

}  // namespace game
