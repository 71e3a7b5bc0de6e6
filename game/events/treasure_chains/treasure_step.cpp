#include "game/events/treasure_chains/treasure_step.h"

#include "engine/core/asset_pool.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/player/ads.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/heads/passing_note.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(TreasureStep) {
    using C = TreasureStep;
    c.field("back", &C::back_).field("goods", &C::goods_).field("lock", &C::lock_);
    c.field("claimButton", &C::claimButton_).field("buttonBack", &C::buttonBack_);
    c.field("claimText", &C::claimText_).field("adIcon", &C::adIcon_);
    c.operation("Claim", &C::claim);
}

void TreasureStep::init(const TreasureInfo& step, TreasureChain& chain) {
    step_ = &step;
    chain_ = &chain;
    for (const engine::GoodsItem& good : step.awards)
        cloneAs<GoodsIcon>(Template("UI/Shop/PackGood"), goods_.get()).show(good);
    adIcon_->setActive(step.isVideo());
    claimText_->object().setActive(!step.isVideo());
    if (step.isFree())
        claimText_->setText("IDS_COMMON_MAP_HEADER_1");
    else if (const CashShopInfo* row = Tables::instance().cashShopTable.find(step.payId))
        claimText_->setText(row->priceText());
    setLocked(true);
}

void TreasureStep::setLocked(bool locked) {
    locked_ = locked;
    const char* waiting = step_->id % 2 == 0 ? "shopCard_special" : "shopCard_neutral";
    back_->picture = Picture(locked ? waiting : "shopCard_gold");
    buttonBack_->picture = Picture(locked ? "button_off" : "button_go");
    if (!locked) lock_->play("Break");
}

// The next video may still be on its way.
void TreasureStep::onUpdate() {
    if (step_ && step_->isVideo())
        claimButton_->setInteractable(locked_ || (Ads::current && Ads::current->hasVideo()));
}

void TreasureStep::claim() {
    if (locked_)
        showLockTip();
    else
        chain_->open();
}

void TreasureStep::showLockTip() {
    lock_->play("Shake");
    if (tip_) return;
    Object& window = object().getInParents<Popup>()->object();
    tip_ = clone(engine::AssetPool::instance().templateOf("itemOutputTip"), &window);
    tip_->setPosition({window.position().x, object().position().y, 0});
    tip_->get<PassingNote>()->setText("IDS_SUPER_TREASURE_3");
}

}  // namespace game
