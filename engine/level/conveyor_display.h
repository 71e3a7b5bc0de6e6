// Draws the conveyor belts of a level: the bed and the arrows that run along it. The level's data draw each
// belt once, when the level is built.
#pragma once

#include "engine/level/belt_mesh.h"
#include "platform/assets/asset.h"
#include "platform/scene/object.h"

namespace engine {

using namespace platform;

class ConveyorDisplay {
  public:
    struct Look {
        BeltShape shape;
        Picture picture;
        float speed = 0;            // pictures a second, along the belt
        float picturesPerCell = 1;  // except for beds
        int order = 0;
    };
    Object* Create(const ConveyorInfo& start, const Look& look);

    // Bed and arrows of a belt.
    void DrawBelt(const ConveyorInfo& start);

  private:
    static void addArrows(const ConveyorInfo& start);
};

}  // namespace engine
