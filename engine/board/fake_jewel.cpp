#include "engine/board/fake_jewel.h"

namespace engine {

DESCRIBE(FakeJewel) {}

}  // namespace engine
