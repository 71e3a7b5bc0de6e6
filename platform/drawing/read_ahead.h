// For a scene that opens soon: the atlas pages of all its pictures are read on other threads meanwhile. A
// window needs them; without one this does nothing.
//
//   if (const Object* map = Templates::shared().findScene("LevelMap 2")) readPagesAhead(*map);
#pragma once

#include "platform/scene/object.h"

namespace platform {

void readPagesAhead(const Object& original);

}  // namespace platform
