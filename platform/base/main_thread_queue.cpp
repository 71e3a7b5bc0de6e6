#include "platform/base/main_thread_queue.h"

#include <exception>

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

void MainThreadQueue::pump() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex_);
        calls.swap(calls_);
    }
    for (const auto& call : calls) {
        try {
            call();
        } catch (const std::exception& error) {
            logError("A result from another thread could not be used: ", error.what());
        }
    }
}

}  // namespace platform
