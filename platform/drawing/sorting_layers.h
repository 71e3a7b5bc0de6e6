// The table of sorting layers as descriptions of component classes use it.
#pragma once

#include "platform/scene/field_types.h"

namespace platform {

const Choices& sortingLayers();

}  // namespace platform
