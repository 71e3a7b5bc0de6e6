#include "game/ui/goods/pack_tip.h"

#include "engine/core/asset_pool.h"
#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "game/hooks.h"
#include "game/player/gift_packs.h"
#include "game/ui/goods/double_drop_mark.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/goods/preview_bubble.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(PackTip) {}

namespace {

bool doublesItems(const engine::GoodsItem& good) {
    return good.type() == engine::GameEnum::GoodsType::gainDoubleItem;
}

}  // namespace

// Other goods leave the press to whoever holds them.
bool PackTip::onPress(const PointerEvent&) {
    const engine::GoodsItem& good = object().get<GoodsIcon>()->good();
    return good.isGiftPack() || doublesItems(good);
}

void PackTip::onClick(const PointerEvent&) {
    const Popup* window = object().getInParents<Popup>();
    if (bubble_ || !window) return hide();
    if (doublesItems(object().get<GoodsIcon>()->good())) {
        constexpr float above = 140;
        using enum engine::GameEnum::Feature;
        bubble_ =
            clone(engine::AssetPool::instance().templateOf("doubleDropItemTipPrefab"), &window->object());
        bubble_->setPosition(object().toWorld({0, above, 0}));
        bubble_->get<DoubleDropMark>()->show(
            Hooks::isEventOpen(makePowerUpJewelMission) ? makePowerUpJewelMission : collectJewelMission);
        return;
    }
    bubble_ = clone(Template("UI/Merge/PreviewBubble"), &window->object());
    bubble_->get<PreviewBubble>()->show(GiftPacks::contentOf(object().get<GoodsIcon>()->good()),
                                        object().position());
}

void PackTip::onUpdate() {
    if (bubble_ && Pointers::shared().lastPressed() != &object()) hide();
}

void PackTip::hide() {
    if (bubble_) destroy(bubble_.get());
    bubble_ = nullptr;
}

}  // namespace game
