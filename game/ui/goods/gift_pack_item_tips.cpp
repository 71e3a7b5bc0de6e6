#include "game/ui/goods/gift_pack_item_tips.h"

#include "engine/core/asset_pool.h"
#include "engine/core/gift_packs.h"
#include "engine/core/goods_type.h"
#include "engine/core/switch_type.h"
#include "game/hooks.h"
#include "game/ui/goods/double_drop_mark.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/goods/preview_bubble.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(GiftPackItemTips) {}

namespace {

bool doublesItems(const engine::GoodsItem& good) {
    return good.type() == engine::GameEnum::GoodsType::gainDoubleItem;
}

}  // namespace

// Other goods leave the press to whoever holds them.
bool GiftPackItemTips::onPress(const PointerEvent&) {
    const engine::GoodsItem& good = object().get<GoodsIcon>()->good();
    return good.isGiftPack() || doublesItems(good);
}

void GiftPackItemTips::onClick(const PointerEvent&) {
    const Popup* window = object().getInParents<Popup>();
    if (bubble_ || !window) return hide();
    if (doublesItems(object().get<GoodsIcon>()->good())) {
        constexpr float above = 140;
        using enum engine::GameEnum::SwitchType;
        bubble_ = clone(engine::AssetPool::instance().templateOf("doubleDropItemTipPrefab"), &window->object());
        bubble_->setPosition(object().toWorld({0, above, 0}));
        bubble_->get<DoubleDropMark>()->show(Hooks::isEventOpen(makePowerUpJewelMission) ? makePowerUpJewelMission
                                                                                      : collectJewelMission);
        return;
    }
    bubble_ = clone(Template("UI/Merge/PreviewBubble"), &window->object());
    bubble_->get<PreviewBubble>()->show(
        engine::GiftPacks::instance().contentOf(object().get<GoodsIcon>()->good()), object().position());
}

void GiftPackItemTips::onUpdate() {
    if (bubble_ && Pointers::shared().lastPressed() != &object()) hide();
}

void GiftPackItemTips::hide() {
    if (bubble_) destroy(bubble_.get());
    bubble_ = nullptr;
}

}  // namespace game
