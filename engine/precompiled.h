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
#include "platform/precompiled.h"
