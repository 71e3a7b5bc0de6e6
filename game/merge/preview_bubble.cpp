#include "game/merge/preview_bubble.h"

#include <algorithm>

#include "game/ui/item_icon_control.h"
#include "platform/drawing/canvas.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(PreviewBubble) {
    using C = PreviewBubble;
    c.field("items", &C::items_).field("body", &C::body_).field("point", &C::point_).field("edge", &C::edge_);
    c.field("least", &C::least_);
}

void PreviewBubble::Show(const std::vector<engine::GameItemConf>& goods, Vec3 place) {
    constexpr float slot = 150, gap = 96;
    destroyChildren(*items_);
    for (const engine::GameItemConf& good : goods)
        clone(Template("UI/Merge/AwardItem"), items_.get())->get<ItemIconControl>()->SetInfo(good);
    const float width = std::max(slot * float(goods.size()) + edge_, least_);
    body_->rect()->setSize({width, body_->rect()->height()});
    object().setPosition(place);
    // Its point stays where it is; the rest keeps to the screen.
    const Vec2 screen = Canvas::rootOf(object())->size(), at = object().localPosition().xy();
    const float room = screen.x / 2 - width / 2 - 20, height = body_->rect()->height();
    const bool below = point_ && at.y + gap + height > screen.y / 2;
    body_->rect()->setAnchoredPosition(
        {std::clamp(at.x, -room, room) - at.x, point_ ? (below ? -gap - height : gap) : 0});
    if (point_) point_->setLocalScale({1, below ? -1.0f : 1.0f});
    object().setActive(false);
    object().setActive(true);
}

void PreviewBubble::ShowShortly(const std::vector<engine::GameItemConf>& goods, Vec3 place) {
    constexpr float time = 3;
    Show(goods, place);
    hiding_.stop();
    hiding_ = chain().wait(time).call([self = Ref<PreviewBubble>(this)] {
        if (self) self->Hide();
    });
}

}  // namespace game
