#include "game/boosters/drop_item_display.h"

#include "engine/core/feature.h"
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "game/player/player_goods.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(DropItemDisplay) {
    using C = DropItemDisplay;
    c.field("dropIcon", &C::dropIcon_).field("dropNum", &C::dropNum_);
    c.field("doubleTime", &C::doubleTime_);
    c.field("doubleTimeText", &C::doubleTimeText_);
}

void DropItemDisplay::show(std::vector<EventDrop> items) {
    items_ = std::move(items);
    object().setActive(!items_.empty());
    if (items_.empty()) return;
    showOne(items_.front());
    if (items_.size() > 1) start(cycle());
}

void DropItemDisplay::showOne(const EventDrop& item) {
    dropIcon_->picture = Picture(item.picture);
    const bool twice =
        engine::LevelStart::chosen.collectsTwice && item.event != engine::GameEnum::Feature::snailRacing;
    dropNum_->setText(twice ? "x2" : concat("+", item.count));
}

Sequence DropItemDisplay::cycle() {
    constexpr float fade = 0.5f;
    for (size_t i = 0;; i = (i + 1) % items_.size()) {
        showOne(items_[i]);
        dropIcon_->color.a = 0;
        fadeTo(*dropIcon_, 1, fade);
        co_await seconds(1.5);
        fadeTo(*dropIcon_, 0, fade);
        co_await seconds(fade);
    }
}

void DropItemDisplay::onUpdate() {
    const int left = PlayerGoods::instance().held(engine::GameEnum::GoodsType::gainDoubleItem)->freeSeconds();
    if (left == secondsLeft_) return;
    secondsLeft_ = left;
    doubleTime_->setActive(left > 0);
    doubleTimeText_->setText(timeAsText(left));
}

}  // namespace game
