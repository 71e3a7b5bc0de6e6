#include "game/ui/goods/props_award_ctrl.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/goods/props_icon.h"
#include "game/ui/rising_notes.h"
#include "platform/drawing/canvas.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(PropsAwardCtrl) { c.field("icon", &PropsAwardCtrl::icon_); }

void PropsAwardCtrl::Show(const PropsIcon& button, int count) {
    Object* effect = clone(engine::EngineAssetManager::Instance().GetPrefab("propsAwardEffect"),
                           &Canvas::rootOf(button.object())->object());
    if (!effect) return;
    auto* award = effect->get<PropsAwardCtrl>();
    award->icon_->SetInfo({int(button.type()), count});
    award->start(award->fly(&button.object(), button.type()));
}

Sequence PropsAwardCtrl::fly(Ref<Object> button, engine::GameEnum::propsType type) {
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
    auto& bus = engine::EventSystem::Instance();
    bus.PushEvent("EVENT_PLAYADFORITEMEFF_ARRIVE", type);
    arrivalNotes().play();
    destroy(&object());
}

}  // namespace game
