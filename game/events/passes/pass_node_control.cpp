#include "game/events/passes/pass_node_control.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "game/events/passes/pass_popup_control.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

using itemState = Pass::itemState;

DESCRIBE(PassPrizeControl) {
    using C = PassPrizeControl;
    c.field("back", &C::back_).field("inside", &C::inside_);
    c.field("chest", &C::chest_).field("icons", &C::icons_);
    c.field("LockPic", &C::LockPic_).field("IsGetPic", &C::IsGetPic_).field("CanGetPic", &C::CanGetPic_);
    c.field("clips", &C::clips_);
    c.operation("ItemClick", &C::ItemClick);
}

DESCRIBE(PassNodeControl) {
    using C = PassNodeControl;
    c.field("badge", &C::badge_).field("CurLevelText", &C::CurLevelText_);
    c.field("start", &C::start_);
    c.field("ItemCommon", &C::ItemCommon_).field("ItemVip", &C::ItemVip_);
}

void PassPrizeControl::SetInfo(const PassNodeInfo& node, bool vip) {
    node_ = &node;
    vip_ = vip;
    object().setActive(!goods().empty());
    // What comes with the pass itself is shown in the open.
    const bool open = goods().size() == 1 || (vip && node.index == 0);
    chest_->object().setActive(!open);
    chest_->picture = Picture(vip ? "chestRoyal" : "chest");
    back_->picture = Picture(vip ? "shopCard_gold" : "shopCard_neutral");
    destroyChildren(*icons_);
    if (!open) return;
    for (const engine::GameItemConf& good : goods())
        clone(Template("UI/Shop/PackGood"), icons_.get())->get<ItemIconControl>()->SetInfo(good);
    constexpr float place = 150, largest = 1.5f;
    const float single = std::min(object().rect()->height() / place, largest);
    if (goods().size() == 1) icons_->setLocalScale({single, single});
}

void PassPrizeControl::UpdateState(itemState state) {
    state_ = state;
    LockPic_->setActive(state == itemState::locked);
    IsGetPic_->setActive(state == itemState::got);
    CanGetPic_->setActive(state == itemState::available);
    const bool canGet = state == itemState::available;
    inside_->setLocalScale(Vec2{1, 1} * (canGet ? 0.82f : 1.0f));  // above the button
    inside_->rect()->setAnchoredPosition({0, canGet ? 28.0f : 0.0f});
    if (canGet)
        clips_->play("Waiting");
    else
        clips_->stop();
}

void PassPrizeControl::ItemClick() {
    PassPopupControl& window = *object().getInParents<PassPopupControl>();
    window.touch();
    const Pass::Kind& kind = window.pass().kind;
    if (state_ == itemState::available) {
        start(ShowGetAwardEffect(window.pass().take(*node_, vip_)));
        UpdateState(itemState::got);
    } else if (state_ == itemState::locked && node_->index == 0 && !kind.offer.empty()) {
        window.BuyClick();
    } else if (state_ != itemState::got) {
        window.ShowTips(object(), state_ == itemState::locked ? kind.lockedTip : kind.farTip, goods());
    }
}

// They are the player's already.
Sequence PassPrizeControl::ShowGetAwardEffect(Pass::Goods taken) {
    engine::EventSystem& bus = engine::EventSystem::Instance();
    engine::playSound("openGift");
    bus.PushEvent("EVENT_UPDATE_LIFEANDCOIN");
    const float middle = float(taken.size() - 1) / 2;
    for (size_t i = 0; i < taken.size(); ++i) {
        constexpr float gap = 130;
        Object* flying =
            clone(Template("UI/Events/treasureGood"), &object().getInParents<PassPopupControl>()->object());
        flying->setPosition(object().toWorld({(float(i) - middle) * gap, 0, 0}));
        flying->get<ItemIconControl>()->SetInfo(taken[i]);
        co_await seconds(0.15);
    }
}

void PassNodeControl::Set(const PassNodeInfo& node, Pass& pass) {
    node_ = &node;
    pass_ = &pass;
    if (node.index > 0) CurLevelText_->setText(std::to_string(node.index));
    start_->setActive(node.index == 0);
    ItemCommon_->SetInfo(node, false);
    ItemVip_->SetInfo(node, true);
    if (pass.hasPaid()) return;
    // The others take turns at both sides of the way.
    ItemVip_->object().setActive(false);
    LayoutRect& card = *ItemCommon_->object().rect();
    if (node.index % 2 == 1)
        card.setAnchoredPosition({-card.anchoredPosition().x, card.anchoredPosition().y});
}

void PassNodeControl::UpdateState(int items) {
    badge_->picture = Picture(items >= node_->needCount ? "round_special" : "round_off");
    ItemCommon_->UpdateState(pass_->stateOf(*node_, false, items));
    ItemVip_->UpdateState(pass_->stateOf(*node_, true, items));
}

}  // namespace game
