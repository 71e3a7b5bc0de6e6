#include "game/ui/goods/item_icon_control.h"

#include "engine/core/props_type.h"
#include "game/config/config_manager.h"
#include "game/ui/time_text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/easing.h"

namespace game {

using engine::GameItemConf;
using engine::GameEnum::propsType;

std::string itemCountText(const GameItemConf& item) {
    if (item.props() == propsType::gold) return std::to_string(item.num);
    std::string text = item.num >= 1 ? std::to_string(item.num) : "";
    if (item.props() == propsType::randomGold) text = "?";
    if (item.minute >= 1) text = minutesText(item.minute);
    return item.num >= 1 ? "x" + text : text;
}

DESCRIBE(ItemIconControl) {
    c.field("image", &ItemIconControl::image_);
    c.field("countText", &ItemIconControl::countText_);
    c.field("backgroundImage", &ItemIconControl::backgroundImage_);
    c.field("tailEffect", &ItemIconControl::tailEffect);
}

void ItemIconControl::SetInfo(const GameItemConf& item, bool showBg, bool showNum, float goldAniDelay,
                              bool isPlayGoldAni) {
    good_ = item;
    if (const GiftPackInfo* pack = ConfigManager::Instance().giftPackConfMan.GetInfo(item.id)) {
        image_->picture = Picture(pack->appearace);
        if (countText_) countText_->object().setActive(false);
        return;
    }
    const PropsConfig look = ConfigManager::Instance().propsConfigMan.GetConfig(item.props());
    const std::string& icon = item.num == 5 && !look.icon2.empty() ? look.icon2 : look.GetNormalIcon();
    if (!icon.empty()) image_->picture = Picture(icon);
    if (showBg && backgroundImage_) backgroundImage_->setActive(true);
    if (!countText_) return;
    countText_->object().setActive(showNum);
    if (isPlayGoldAni && item.props() == propsType::gold)
        start(countUp(item.num, goldAniDelay));
    else
        countText_->setText(itemCountText(item));
}

Sequence ItemIconControl::countUp(int number, float delay) {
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
