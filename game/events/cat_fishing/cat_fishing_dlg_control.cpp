#include "game/events/cat_fishing/cat_fishing_dlg_control.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "game/config/config_manager.h"
#include "game/events/cat_fishing/cat_fishing_data.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/purchaser.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/base/clock.h"
#include "platform/motion/easing.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(CatFishingDlgControl) {
    using C = CatFishingDlgControl;
    c.field("scroll", &C::scroll_).field("water", &C::water_).field("items", &C::items_);
    c.field("fishLine", &C::fishLine_).field("hook", &C::hook_).field("item", &C::item_);
    c.field("watchAdBtn", &C::watchAdBtn_).field("buyAllBtn", &C::buyAllBtn_);
    c.field("videoIcon", &C::videoIcon_).field("loadTime", &C::loadTime_);
    c.field("loadTimeText", &C::loadTimeText_).field("PriceText", &C::PriceText_);
    c.field("tip", &C::tip_).field("done", &C::done_);
    c.operation("WatchAd", &C::WatchAd).operation("BuyAll", &C::BuyAll);
}

namespace {

CatFishingData& data() { return CatFishingData::Instance(); }

// From the upper edge of the water's picture downwards.
constexpr float rodTip = 182, surface = 440, firstReward = 580, FishLinePerHeight = 279, seabed = 400;

float hookAt(float depth) {
    return depth < 1 ? surface + (firstReward - surface) * depth
                     : firstReward + FishLinePerHeight * (depth - 1);
}

}  // namespace

void CatFishingDlgControl::onStart() {
    object().get<Popup>()->closeCallBack = [this](bool) { showReward(); };
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    if (const CashShopInfo* product = CatFishingData::product()) PriceText_->setText(product->GetPriceStr());
    hangOut();
    depth_ = float(data().rewardIndex);
    sink();
    look(depth_);
    refreshButtons();
    if (data().firstIn == 1) start(lookAround());
    data().firstIn = 0;
}

void CatFishingDlgControl::hangOut() {
    const CatFishingConf& table = CatFishingConf::Instance();
    water_->rect()->setSize({water_->rect()->width(), hookAt(float(table.GetAwardCount())) + seabed});
    for (int index = 1; const engine::GameItemConf& good : table.rewardList) {
        Object* item = clone(item_, items_.get());
        item->rect()->setAnchoredPosition({0, -hookAt(float(index))});
        shown_.push_back(item->get<CatFishingPopItemControl>());
        shown_.back()->ApplyItemData(index++, good);
    }
}

// Down to the best rewards and back, when the player comes for the first time.
Sequence CatFishingDlgControl::lookAround() {
    constexpr float time = 2.5f;
    const float most = float(shown_.size());
    for (const auto& [from, to] : {std::pair(0.0f, most), std::pair(most, 0.0f)}) {
        for (float passed = 0; passed < time; passed += frameTime) {
            if (scroll_->dragging() || depth_ < float(data().rewardIndex)) co_return;
            look(from + (to - from) * eased(Ease::inOutQuad, passed / time));
            co_await nextFrame();
        }
    }
}

void CatFishingDlgControl::sink() {
    constexpr float below = 40;  // the number that the line runs through
    const float hook = hookAt(depth_) + below;
    fishLine_->rect()->setSize({fishLine_->rect()->width(), hook - rodTip});
    hook_->rect()->setAnchoredPosition({hook_->rect()->anchoredPosition().x, -hook});
    for (size_t i = 0; i < shown_.size(); ++i) shown_[i]->setGot(depth_ >= float(i + 1));
}

void CatFishingDlgControl::look(float depth) {
    constexpr float place = 0.45f;  // of the hook in the window
    const float window = water_->parent()->rect()->height(), room = water_->rect()->height() - window;
    if (room > 0)
        scroll_->setVerticalPosition(1 - std::clamp((hookAt(depth) - place * window) / room, 0.0f, 1.0f));
}

void CatFishingDlgControl::onUpdate() {
    refreshButtons();
    const float reached = float(data().rewardIndex);
    if (depth_ != reached) {
        const float secondsEach = reached - depth_ > 1 ? 0.185f : 0.5f;
        const int before = int(depth_);
        depth_ = std::min(depth_ + frameTime / secondsEach, reached);
        if (int(depth_) > before) engine::playSound("catCaught");
        sink();
        look(depth_);
        rest_ = 0.3f;
    } else if (reward_ && (rest_ -= frameTime) <= 0) {
        showReward();
    }
}

bool CatFishingDlgControl::canShow() const { return !object().get<Popup>()->closing(); }

void CatFishingDlgControl::showWhenPulledUp(Reward reward) {
    showReward();
    reward_ = std::move(reward);
}

void CatFishingDlgControl::showReward() {
    if (const auto reward = std::exchange(reward_, std::nullopt)) GiftControl::Give(*reward);
}

// The next video may still be on its way, or has to wait.
void CatFishingDlgControl::refreshButtons() {
    const bool more = !data().isComplete();
    const int wait = data().secondsToVideo();
    watchAdBtn_->object().setActive(more && MyAdRotator::current);
    watchAdBtn_->setInteractable(data().canWatch());
    videoIcon_->setActive(wait == 0);
    loadTime_->setActive(wait > 0);
    loadTimeText_->setText(timeText(wait));
    buyAllBtn_->object().setActive(more && Store::current && CatFishingData::product());
    done_->setActive(!more);
    const bool both = watchAdBtn_->object().active() && buyAllBtn_->object().active();
    tip_->setActive(both);  // names both
    constexpr float apart = 212;
    for (const auto& [button, x] : {std::pair(watchAdBtn_, -apart), std::pair(buyAllBtn_, apart)}) {
        LayoutRect& rect = *button->object().rect();
        rect.setAnchoredPosition({both ? x : 0, rect.anchoredPosition().y});
    }
}

void CatFishingDlgControl::WatchAd() { data().watch(); }

void CatFishingDlgControl::BuyAll() {
    if (const CashShopInfo* product = CatFishingData::product())
        Purchaser::Instance().BuyProduct(product->PayID);
}

}  // namespace game
