// The glove that carries a piece to another cell, as the booster of that name does.
#pragma once

#include "platform/base/geometry.h"

namespace engine::GloveEffect {

void show(platform::Vec3 startPos, platform::Vec3 endPos);

}  // namespace engine::GloveEffect
