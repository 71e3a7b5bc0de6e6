// What most sources include, of the system and of platform/: it is compiled once for all of them.
// A change to a header of ours that is named here builds everything anew.
#pragma once

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/drawing/image.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/scene/object.h"
#include "platform/scene/world.h"
#include "platform/storage/json.h"
#include "platform/ui/pointer.h"
