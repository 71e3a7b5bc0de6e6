// Every source of tools/ begins with this file: names of platform/ are seen there as its own are.
#pragma once

namespace platform {}
namespace tools {
using namespace platform;
}
