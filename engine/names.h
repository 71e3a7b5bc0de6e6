// Every source begins with this file: names of platform/ are seen in engine/ as its own are.
#pragma once

namespace platform {}
namespace engine {
using namespace platform;
}
