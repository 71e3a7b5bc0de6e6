// Draws the conveyor belts of a level: the bed and the arrows that run along it. Rails have neither, only
// marks between their cells. The level's data draw each once, when the level is built.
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
    Object* create(const ConveyorInfo& start, const Look& look);

    // Bed and arrows of a belt.
    void drawBelt(const ConveyorInfo& start);
    void drawRail(const ConveyorInfo& start) { addMarks(start, Template("board/rail")); }

  private:
    static void addMarks(const ConveyorInfo& start, const Template& mark);
};

}  // namespace engine
