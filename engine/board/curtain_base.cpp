#include "engine/board/curtain_base.h"

#include "engine/board/live_level.h"

namespace engine {

DESCRIBE(CurtainBase) {}

void CurtainBase::hitAt(int column, int row) {
    if (auto* curtain = dynamic_cast<CurtainBase*>(liveBoard().curtainAt(column, row))) curtain->onHit();
}

}  // namespace engine
