/*
 * Slides a pooled object from one position to another with an eased tween and then deactivates it;
 * when the pool gives none, nothing happens.
 */
#include "engine/level/glove_effect.h"

#include "engine/core/asset_pool.h"
#include "platform/motion/tween.h"

namespace engine::GloveEffect {

void show(Vec3 startPos, Vec3 endPos) {
    Object* glove = AssetPool::instance().take("GloveEffect", true);
    if (!glove) return;
    glove->setPosition(startPos);
    glove->setActive(true);
    moveTo(*glove, endPos, 0.5f).ease(Ease::inOutQuad).then([glove] { glove->setActive(false); });
}

}  // namespace engine::GloveEffect
