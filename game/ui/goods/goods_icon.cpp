#include "game/ui/goods/goods_icon.h"

#include "engine/core/goods_type.h"
#include "game/config/gift_pack_table.h"
#include "game/config/goods_pictures.h"
#include "game/config/tables.h"
#include "game/ui/time_text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/easing.h"

namespace game {

using engine::GoodsItem;
using engine::GameEnum::GoodsType;

std::string itemCountText(const GoodsItem& item, int minutesWithoutHours) {
    if (item.type() == GoodsType::gold) return std::to_string(item.count);
    std::string text = item.count >= 1 ? std::to_string(item.count) : "";
    if (item.type() == GoodsType::randomGold) text = "?";
    if (item.minutes >= 1) text = minutesText(item.minutes, minutesWithoutHours);
    return item.count >= 1 ? "x" + text : text;
}

DESCRIBE(GoodsIcon) {
    c.field("image", &GoodsIcon::image_);
    c.field("countText", &GoodsIcon::countText_);
    c.field("backgroundImage", &GoodsIcon::backgroundImage_);
    c.field("unlimitedMark", &GoodsIcon::unlimitedMark_);
    c.field("tailEffect", &GoodsIcon::tailEffect);
    c.field("minutesWithoutHours", &GoodsIcon::minutesWithoutHours);
}

void GoodsIcon::show(const GoodsItem& item, bool withGround, bool withCount, float countDelay,
                     bool countsUp) {
    good_ = item;
    if (const GiftPackInfo* pack = Tables::instance().giftPackTable.find(item.id)) {
        image_->picture = Picture(pack->picture);
        if (countText_) countText_->object().setActive(false);
        return;
    }
    const GoodsPictures look = Tables::instance().goodsTable.picturesOf(item.type());
    const std::string& icon = item.count == 5 && !look.icon2.empty() ? look.icon2 : look.normalIcon();
    if (!icon.empty()) image_->picture = Picture(icon);
    if (unlimitedMark_) unlimitedMark_->setActive(item.minutes >= 1 && item.type() <= GoodsType::reset);
    if (withGround && backgroundImage_) backgroundImage_->setActive(true);
    if (!countText_) return;
    countText_->object().setActive(withCount);
    if (countsUp && item.type() == GoodsType::gold)
        start(countUp(item.count, countDelay));
    else
        countText_->setText(itemCountText(item, minutesWithoutHours));
}

Sequence GoodsIcon::countUp(int number, float delay) {
    countText_->setText("");
    co_await seconds(delay);
    constexpr int frames = 60;
    for (int frame = 1; frame <= frames; ++frame) {
        const float way = eased(Ease::outQuad, float(frame) / frames);
        countText_->setText(std::to_string(int(float(number) * way + 0.5f)));
        co_await nextFrame();
    }
}

}  // namespace game
