#include "game/events/treasure_chains/treasure_step_control.h"

#include "engine/core/engine_asset_manager.h"
#include "game/config/config_manager.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/heads/head_tips_control.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(TreasureStepControl) {
    using C = TreasureStepControl;
    c.field("back", &C::back_).field("goods", &C::goods_).field("lock", &C::lock_);
    c.field("getBtn", &C::getBtn_).field("buttonBack", &C::buttonBack_);
    c.field("getBtnText", &C::getBtnText_).field("adIcon", &C::adIcon_);
    c.operation("GetButtonOnClick", &C::GetButtonOnClick);
}

void TreasureStepControl::Init(const TreasureInfo& step, TreasureChain& chain) {
    step_ = &step;
    chain_ = &chain;
    for (const engine::GameItemConf& good : step.awardList)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    adIcon_->setActive(step.isVideo());
    getBtnText_->object().setActive(!step.isVideo());
    if (step.isFree())
        getBtnText_->setText("IDS_COMMON_MAP_HEADER_1");
    else if (const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetInfo(step.payId))
        getBtnText_->setText(row->GetPriceStr());
    SetLock(true);
}

void TreasureStepControl::SetLock(bool locked) {
    locked_ = locked;
    const char* waiting = step_->id % 2 == 0 ? "shopCard_special" : "shopCard_neutral";
    back_->picture = Picture(locked ? waiting : "shopCard_gold");
    buttonBack_->picture = Picture(locked ? "button_off" : "button_go");
    if (!locked) lock_->play("Break");
}

// The next video may still be on its way.
void TreasureStepControl::onUpdate() {
    if (step_ && step_->isVideo())
        getBtn_->setInteractable(locked_ || (MyAdRotator::current && MyAdRotator::current->IsVideoLoaded()));
}

void TreasureStepControl::GetButtonOnClick() {
    if (locked_)
        showLockTip();
    else
        chain_->open();
}

void TreasureStepControl::showLockTip() {
    lock_->play("Shake");
    if (tip_) return;
    Object& window = object().getInParents<Popup>()->object();
    tip_ = clone(engine::EngineAssetManager::Instance().GetPrefab("itemOutputTip"), &window);
    tip_->setPosition({window.position().x, object().position().y, 0});
    tip_->get<HeadTipsControl>()->SetTips("IDS_SUPER_TREASURE_3");
}

}  // namespace game
