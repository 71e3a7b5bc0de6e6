// The words of PictureMode as descriptions of component classes use them.
#pragma once

#include "platform/scene/field_types.h"

namespace platform {

const Choices& pictureModes();

}  // namespace platform
