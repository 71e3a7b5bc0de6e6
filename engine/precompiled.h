// What many sources above platform/ include beside platform/precompiled.h: the board, how it is drawn, and
// who runs a level. A change to a header that is named here builds all above platform/ anew.
#pragma once

#include <flatbuffers/flatbuffers.h>

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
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

namespace engine::precompiled {

inline int containers(OrderedMap<PieceColor, bool> colors, OrderedMap<int, int> numbers,
                      std::vector<Ref<Renderer>> shown,
                      std::unordered_map<int, std::shared_ptr<const std::vector<int>>> lists) {
    shown.push_back(shown.back());
    numbers[1] = 2;
    lists.clear();
    return int(colors.size() + shown.size());
}

}  // namespace engine::precompiled
