// The name of a JSON value, for headers that only pass it on: json.h is costly to compile.
#pragma once

#include <nlohmann/json_fwd.hpp>

namespace platform {

// Members keep their order, whole numbers stay whole.
using Json = nlohmann::ordered_json;

}  // namespace platform
