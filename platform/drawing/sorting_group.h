// Makes an object and all below it one thing in the drawing order: its parts are sorted among themselves
// only.
#pragma once

#include "platform/drawing/renderer.h"

namespace platform {

class SortingGroup : public DrawnPart {
    COMPONENT(SortingGroup, DrawnPart)
  public:
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    Role role() const override { return Role::sortingGroup; }
};

}  // namespace platform
