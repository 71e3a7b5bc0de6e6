// Stands in an empty cell for the piece that isn't there, while a missile or dart flies to it. The level
// keeps them by cell (Level::fakeGoDict).
#pragma once

#include "platform/scene/component.h"

namespace engine {

using namespace platform;

class FakeJewel : public Component {
    COMPONENT(FakeJewel, Component)
  public:
    int col = 0, row = 0;
};

}  // namespace engine
