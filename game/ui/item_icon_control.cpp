#include "game/ui/item_icon_control.h"

#include "game/config/config_manager.h"
#include "platform/base/log.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(ItemIconControl) {
    using C = ItemIconControl;
    c.field("image", &C::image_).field("countText", &C::countText_).field("tailEffect", &C::tailEffect);
    c.cloned(&C::itemInfo);
}

std::string amountText(const engine::GameItemConf& good) {
    if (good.props() == propsType::gold) return std::to_string(good.num);
    std::string text = good.props() == propsType::randomGold ? "?"
                       : good.num > 0                        ? std::to_string(good.num)
                                                             : "";
    if (const int hours = good.minute / 60, minutes = good.minute % 60; good.minute > 60)
        text = minutes ? concat(hours, "h", minutes, "min") : concat(hours, "h");
    else if (good.minute > 0)
        text = concat(good.minute, "min");
    return good.num > 0 ? "x" + text : text;
}

void ItemIconControl::SetInfo(const engine::GameItemConf& good, bool showNum) {
    constexpr int several = 5;
    itemInfo = good;
    const PropsConfig look = ConfigManager::Instance().propsConfigMan.GetConfig(good.props());
    const std::string& picture =
        good.num == several && !look.icon2.empty() ? look.icon2 : look.GetNormalIcon();
    if (!picture.empty()) image_->picture = Picture(picture);
    if (!countText_) return;
    countText_->setText(amountText(good));
    countText_->object().setActive(showNum);
}

void ItemIconControl::hideAmount() {
    if (countText_) countText_->object().setActive(false);
}

}  // namespace game
