#include "engine/level/line_effect_control.h"

#include "engine/core/engine_asset_manager.h"

namespace engine {

DESCRIBE(LineEffectControl) {
    c.field("left", &LineEffectControl::leftAnim_);
    c.field("right", &LineEffectControl::rightAnim_);
}

void LineEffectControl::StopEffect(bool right, KwVector2Int cell) {
    bool& hit = right ? rightHit_ : leftHit_;
    if (hit) return;
    hit = true;
    if (Object* sparks = EngineAssetManager::Instance().GetGameObject("lineBreakEffect", true)) {
        sparks->setActive(false);
        sparks->setPosition({float(cell.x), float(cell.y)});
        sparks->setActive(true);
    }
    start(crash(right ? rightAnim_ : leftAnim_));
}

Sequence LineEffectControl::crash(Ref<ClipPlayer> half) {
    co_await seconds(0.06);
    if (half) half->play("crash");
}

}  // namespace engine
