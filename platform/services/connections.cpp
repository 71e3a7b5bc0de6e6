#include "platform/services/connections.h"

#include <curl/curl.h>

#include <csignal>

namespace platform {

void prepareConnections() {
    // Writing to a connection that the other side has closed fails, in place of ending the program.
    std::signal(SIGPIPE, SIG_IGN);
    curl_global_init(CURL_GLOBAL_DEFAULT);
}

}  // namespace platform
