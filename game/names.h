// Every source above engine/ begins with this file: names of platform/ are seen in game/ as its own are.
#pragma once

namespace platform {}
namespace game {
using namespace platform;
}
