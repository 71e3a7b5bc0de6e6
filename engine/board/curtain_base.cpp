#include "engine/board/curtain_base.h"

#include "engine/board/kw_map_data.h"

namespace engine {

DESCRIBE(CurtainBase) {}

void CurtainBase::HitAt(int column, int row) {
    if (auto* curtain = dynamic_cast<CurtainBase*>(KwMapData::Instance().GetRecurtainAtLocation(column, row)))
        curtain->OnHit();
}

}  // namespace engine
