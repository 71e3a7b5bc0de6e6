// What many sources above platform/ include beside platform/precompiled.h: the board, how it is drawn, and
// who runs a level. A change to a header that is named here builds all above platform/ anew.
#pragma once

#include <flatbuffers/flatbuffers.h>

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/goods_item.h"
#include "engine/core/goods_source.h"
#include "engine/core/message.h"
#include "engine/core/ordered_map.h"
#include "engine/core/piece_color.h"
#include "engine/core/stored_value.h"
#include "engine/level/level_controller.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/drawing/image.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/precompiled.h"
#include "platform/scene/world.h"
#include "platform/ui/pointer.h"

// Nobody calls this: see platform/precompiled.h.
namespace engine::precompiled {

inline size_t containers(std::vector<Ref<Renderer>> shown, std::vector<std::shared_ptr<ItemConfig>> items) {
    OrderedMap<PieceColor, bool> colors;
    OrderedMap<PieceColor, int> counts;
    OrderedMap<int, int> numbers;
    OrderedMap<int, std::vector<int>> groups;
    std::unordered_map<int, std::shared_ptr<const std::vector<int>>> lists;
    std::vector<GoodsItem> goods;
    std::optional<GameEnum::GoodsSource> source;
    shown.push_back(shown.back());
    items.push_back(items.back());
    colors[PieceColor::red] = true;
    counts[PieceColor::red] = numbers[1] = 2;
    groups[1].push_back(2);
    lists.clear();
    goods.push_back(goods.back());
    source = GameEnum::GoodsSource(goods.size());
    return OrderedMap<PieceColor, bool>(colors).size() + shown.size() + items.size() + size_t(*source);
}

}  // namespace engine::precompiled
