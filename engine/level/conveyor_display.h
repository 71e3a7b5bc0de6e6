// Draws the conveyor belts of a level: the bed and the arrows that run along it. Rails have neither, only
// marks between their cells. The level's data draw each once, when the level is built.
#pragma once

#include "engine/level/belt_mesh.h"
#include "platform/assets/asset.h"
#include "platform/scene/object.h"

namespace engine {

class ConveyorDisplay {
  public:
    struct Look {
        BeltShape shape;
        Picture picture;
        float speed = 0;            // pictures a second, along the belt
        float picturesPerCell = 1;  // except for beds
        int order = 0;
    };
    Object* create(const BeltLink& start, const Look& look);

    // Bed and arrows of a belt.
    void drawBelt(const BeltLink& start);
    void drawRail(const BeltLink& start) { addMarks(start, Template("board/rail")); }

  private:
    static void addMarks(const BeltLink& start, const Template& mark);
};

}  // namespace engine
