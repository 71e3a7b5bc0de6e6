// What a process needs before it connects to anything. Called by each client of its own accord.
#pragma once

namespace platform {

void prepareConnections();

}  // namespace platform
