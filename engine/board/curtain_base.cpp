#include "engine/board/curtain_base.h"

#include "engine/board/board_state.h"

namespace engine {

DESCRIBE(CurtainBase) {}

void CurtainBase::hitAt(int column, int row) {
    if (auto* curtain = dynamic_cast<CurtainBase*>(BoardState::instance().curtainAt(column, row)))
        curtain->onHit();
}

}  // namespace engine
