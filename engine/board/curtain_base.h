// A curtain over many cells, as the rules of the board see it: whatever hits one of its cells hits the
// curtain, which decides itself whether that counts. Board::curtains says which cells it still
// covers.
#pragma once

#include "engine/board/laid_element.h"

namespace engine {

class CurtainBase : public LaidElement {
    COMPONENT(CurtainBase, LaidElement)
  public:
    virtual void onHit() {}

    static void hitAt(int column, int row);  // nothing where there is no curtain
};

}  // namespace engine
