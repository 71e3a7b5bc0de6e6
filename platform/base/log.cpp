#include "platform/base/log.h"

#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

namespace platform {

namespace {

struct Listener {
    int id;
    std::function<void(const LogMessage&)> call;
};

// Replaced as a whole when a listener comes or goes, so that messages are passed on without holding the lock.
using Listeners = std::vector<Listener>;

std::mutex mutex;
std::shared_ptr<const Listeners> listeners = std::make_shared<Listeners>();
int lastListener = 0;
std::atomic<LogLevel> lowestLevel = LogLevel::info;

const char* levelName(LogLevel level) {
    switch (level) {
        case LogLevel::info:
            return "info";
        case LogLevel::warning:
            return "warning";
        case LogLevel::error:
            return "error";
    }
    return "";
}

}  // namespace

void writeLog(LogLevel level, std::string_view text, std::string_view origin) {
    if (level < lowestLevel) return;

    std::string line = concat(levelName(level), ": ", text);
    if (!origin.empty()) line.append(" (").append(origin).append(")");
    line += '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);

    // A listener that logs doesn't hear itself.
    thread_local bool informing = false;
    if (informing) return;
    std::shared_ptr<const Listeners> current;
    {
        std::lock_guard lock(mutex);
        current = listeners;
    }
    struct Guard {
        Guard() { informing = true; }
        ~Guard() { informing = false; }
    } guard;
    for (const Listener& listener : *current) listener.call({level, text, origin});
}

void setLogLevel(LogLevel lowest) { lowestLevel = lowest; }

int addLogListener(std::function<void(const LogMessage&)> listener) {
    std::lock_guard lock(mutex);
    auto changed = std::make_shared<Listeners>(*listeners);
    changed->push_back({++lastListener, std::move(listener)});
    listeners = std::move(changed);
    return lastListener;
}

void removeLogListener(int id) {
    std::lock_guard lock(mutex);
    auto changed = std::make_shared<Listeners>(*listeners);
    std::erase_if(*changed, [id](const Listener& listener) { return listener.id == id; });
    listeners = std::move(changed);
}

}  // namespace platform
