// Gives an object that is used again the look of its template back: which of its parts show, where they are,
// and their pictures. What it had been through, such as a clip that was cut short, is forgotten.
#pragma once

#include "platform/scene/object.h"

namespace engine {

void takeLookOf(const platform::Object& original, platform::Object& used);

}  // namespace engine
