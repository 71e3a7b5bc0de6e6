#include "engine/board/under_ground_ele.h"

namespace engine {

DESCRIBE(UnderGroundEle) {}

}  // namespace engine
