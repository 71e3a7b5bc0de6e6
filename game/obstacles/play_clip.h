// What parts of obstacles do when something happens to them is up to their templates.
#pragma once

#include <string_view>

#include "platform/scene/object.h"

namespace game {

// On the object or the first one below it that has a ClipPlayer; nothing where there is no such clip.
bool playClip(const platform::Object& object, std::string_view name);

// What withstands a match beside it, or a booster, says so: it shakes by its clip "Refuse", and clinks.
void refuseMatch(const platform::Object& object);

}  // namespace game
