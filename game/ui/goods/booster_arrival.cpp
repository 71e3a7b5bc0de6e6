#include "game/ui/goods/booster_arrival.h"

#include "engine/core/asset_pool.h"
#include "game/ui/goods/booster_button.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/rising_notes.h"
#include "platform/drawing/canvas.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(BoosterArrival) { c.field("icon", &BoosterArrival::icon_); }

void BoosterArrival::show(const BoosterButton& button, int count) {
    Object* effect = clone(engine::AssetPool::instance().templateOf("propsAwardEffect"),
                           &Canvas::rootOf(button.object())->object());
    if (!effect) return;
    auto* award = effect->get<BoosterArrival>();
    award->icon_->show({int(button.type()), count});
    award->start(award->fly(&button.object(), button.type()));
}

Sequence BoosterArrival::fly(Ref<Object> button, engine::GameEnum::GoodsType type) {
    ClipPlayer& clips = *object().get<ClipPlayer>();
    clips.play("PropsIconAD_appear");
    co_await seconds(clips.length("PropsIconAD_appear"));
    clips.play("PropsIconAD_disappear");  // what is behind it
    Object& icon = icon_->object();
    icon_->tailEffect->setActive(true);
    scaleTo(icon, 1.3f, 0.3f).ease(Ease::inOutQuad);
    co_await moveTo(icon, icon.position().xy() + Vec2{0, 0.5f}, 0.3f).ease(Ease::inOutQuad);
    if (button) {
        scaleTo(icon, 0.7f, 0.35f).ease(Ease::inQuad);
        co_await moveTo(icon, button->position().xy(), 0.35f).ease(Ease::inQuad);
    }
    boosterArrived.sendLater(type);
    arrivalNotes().play();
    destroy(&object());
}

}  // namespace game
