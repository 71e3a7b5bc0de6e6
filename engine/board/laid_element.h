// The base of what lies under or over the cells of a board: ice, lawn, penguins, clouds, walls, bosses. The
// level's file lays it there, or something brings it during play. Board lists all of it, and the save of
// a running level has it from there.
#pragma once

#include "engine/board/element.h"

namespace engine {

class LaidElement : public Element {
    COMPONENT(LaidElement, Element)
  public:
    // Puts it into its place. The configuration is shared with the level, not copied.
    virtual void init(int c, int r, std::shared_ptr<ItemConfig> config);
    // Broken or collected: its object only shows yet how it goes.
    virtual bool isGone() const { return false; }
};

}  // namespace engine
