#include "game/ads/above_banner.h"

#include "game/hud/header.h"
#include "platform/drawing/screen.h"
#include "platform/motion/tween.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(AboveBanner) {}

const engine::EventTable<AboveBanner> AboveBanner::events = {
    {"EVENT_MOVE_BOTTOM_UP", [](AboveBanner& button, const engine::Payload&) { button.stand(true); }},
    {"EVENT_MOVE_BOTTOM_DOWN", [](AboveBanner& button, const engine::Payload&) { button.stand(false); }},
};

void AboveBanner::onCreate() {
    events.registerFor(*this);
    place_ = object().rect()->anchoredPosition();
}

void AboveBanner::stand(bool raised) {
    const Screen& screen = Screen::shared();
    const float banner = raised ? lowerBarHeight(screen.height() / screen.width()) : 0;
    moveAnchoredTo(object(), place_ + Vec2{0, banner}, 0.3f).ease(Ease::outQuad);
}

}  // namespace game
