/*
 * Puts a laid element under the background container at its cell and adds it to the laid elements
 * of KwMapData, once entries that refer to nothing are dropped.
 */
#include "engine/board/laid_ele.h"

#include "engine/board/kw_map_data.h"
#include "engine/level/level_background_display.h"

namespace engine {

DESCRIBE(LaidEle) {}

void LaidEle::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    _itemConfig = std::move(pItemConfig);
    object().setParent(LevelBackgroundDisplay::container());  // it appears with the board
    object().setPosition({float(c), float(r)});
    auto& laid = KwMapData::Instance().laidElements;
    std::erase_if(laid, [](const auto& one) { return !one; });
    laid.emplace_back(this);
}

}  // namespace engine
