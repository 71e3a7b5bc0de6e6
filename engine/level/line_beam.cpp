#include "engine/core/asset_pool.h"
#include "engine/level/line_beam.h"

namespace engine {

DESCRIBE(LineBeam) {
    c.field("left", &LineBeam::leftClip_);
    c.field("right", &LineBeam::rightClip_);
}

void LineBeam::stopAt(bool right, Cell cell) {
    bool& hit = right ? rightHit_ : leftHit_;
    if (hit) return;
    hit = true;
    if (Object* sparks = AssetPool::instance().take("lineBreakEffect", true)) {
        sparks->setActive(false);
        sparks->setPosition({float(cell.x), float(cell.y)});
        sparks->setActive(true);
    }
    start(crash(right ? rightClip_ : leftClip_));
}

Sequence LineBeam::crash(Ref<ClipPlayer> half) {
    co_await seconds(0.06);
    if (half) half->play("crash");
}

}  // namespace engine
