#include "platform/base/main_thread_queue.h"

#include <exception>

#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace platform {

MainThreadQueue& MainThreadQueue::shared() {
    static auto& queue = *new MainThreadQueue;  // never destroyed: threads may post while the program ends
    return queue;
}

void MainThreadQueue::post(std::function<void()> call) {
    std::lock_guard lock(mutex_);
    calls_.push_back(std::move(call));
}

void MainThreadQueue::postAfter(double seconds, std::function<void()> call) {
    later_.push_back({Clock::shared().realTime() + seconds, std::move(call)});
}

void MainThreadQueue::pump() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex_);
        calls.swap(calls_);
    }
    std::erase_if(later_, [&, now = Clock::shared().realTime()](Later& later) {
        const bool due = reached(now, later.end);
        if (due) calls.push_back(std::move(later.call));
        return due;
    });
    for (const auto& call : calls) {
        try {
            call();
        } catch (const std::exception& error) {
            logError("A result from another thread could not be used: ", error.what());
        }
    }
}

}  // namespace platform
