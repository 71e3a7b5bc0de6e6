#include "game/ui/goods/gift_pack_item_tips.h"

#include "engine/core/gift_packs.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/goods/preview_bubble.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(GiftPackItemTips) {}

// Other goods leave the press to whoever holds them.
bool GiftPackItemTips::onPress(const PointerEvent&) { return object().get<GoodsIcon>()->good().isGiftPack(); }

void GiftPackItemTips::onClick(const PointerEvent&) {
    const Popup* window = object().getInParents<Popup>();
    if (bubble_ || !window) return hide();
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
