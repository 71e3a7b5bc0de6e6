#include "engine/board/under_ground_ele.h"

#include "engine/board/kw_map_data.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(UnderGroundEle) {}

void UnderGroundEle::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    LaidEle::Init(c, r, std::move(pItemConfig));
    column = c, row = r;
    itemType = _itemConfig->itemType;
    KwMapData::Instance().SetUnderGroundAtLocation(c, r, this);
    SetStateData(_itemConfig->saveData);
}

void UnderGroundEle::LeaveGround() {
    HitLives = 0;
    KwMapData::Instance().SetUnderGroundAtLocation(column, row, nullptr);
    destroy(&object());
}

}  // namespace engine
