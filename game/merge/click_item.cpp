#include "game/merge/click_item.h"

#include "game/config/localization.h"
#include "game/merge/merge_game.h"
#include "game/merge/merge_messages.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/preview_bubble.h"
#include "game/ui/popup.h"
#include "platform/ui/layout_rect.h"
#include "platform/ui/layouts.h"

namespace game {

DESCRIBE(ClickItem) {
    using C = ClickItem;
    c.field("body", &C::body_).field("point", &C::point_).field("ADBtn", &C::ADBtn_);
    c.field("BuyText", &C::BuyText_);
    c.operation("Tear", &C::Tear).operation("Watch", &C::Watch).operation("Buy", &C::Buy);
}

DESCRIBE(BubbleTip) {
    c.field("DragIcon", &BubbleTip::DragIcon_).field("text", &BubbleTip::text_);
    c.operation("Break", &BubbleTip::Break);
}

namespace {

MergeDragItemType kindOn(int cell) { return MergeGame::Instance().board().cells[size_t(cell)].kind; }

}  // namespace

void ClickItem::Init(int cell, Vec3 place) {
    chequerID_ = cell;
    place_ = place;
    BuyText_->setText(std::to_string(MergeTable::shared().bubblePrice));
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    object().setActive(false);
    object().setActive(true);
    layOut();
}

// Higher grades are worth more than a video.
bool ClickItem::offersVideo() const {
    return kindOn(chequerID_) < MergeDragItemType::Drag7 && MyAdRotator::current &&
           MyAdRotator::current->IsVideoLoaded();
}

void ClickItem::layOut() {
    ADBtn_->setActive(offersVideo());
    body_->rect()->setSize({body_->get<RowLayout>()->preferredSize().x, body_->rect()->height()});
    PreviewBubble::standOn(place_, object(), *body_, point_.get());
}

// A video can come at any time.
void ClickItem::onUpdate() {
    if (ADBtn_->active() != offersVideo()) layOut();
}

void ClickItem::Tear() {
    Hide();
    MessageCenter::Instance().SendMessage(OnOpenBubbleTip, chequerID_);
}

void ClickItem::Watch() {
    Hide();
    MergeGame::Instance().watchForBubble(chequerID_);
}

void ClickItem::Buy() {
    Hide();
    MergeGame::Instance().buyBubble(chequerID_);
}

void BubbleTip::Init(int cell) {
    chequerID_ = cell;
    const MergeTable& table = MergeTable::shared();
    DragIcon_->picture = Picture(table[kindOn(cell)].picture);
    text_->setText(Localization::With("IDS_TWO_MERGE_15", table.bubblePays));
}

void BubbleTip::Break() {
    object().get<Popup>()->Close();
    MessageCenter::Instance().SendMessage(OnBreakBubble, chequerID_);
}

}  // namespace game
