// Spreads the work of a build program over all processors: pictures and sounds take long to make.
#pragma once

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace tools {

// Calls work(0) to work(count - 1), in any order. The last error is thrown again when all have ended.
template <class Work>
void onAllCores(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::mutex mutex;
    std::exception_ptr failure;
    const auto takeTurns = [&] {
        for (size_t i = next++; i < count; i = next++) {
            try {
                work(i);
            } catch (...) {
                const std::lock_guard lock(mutex);
                failure = std::current_exception();
                next = count;
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); i++)
            threads.emplace_back(takeTurns);
    }
    if (failure) std::rethrow_exception(failure);
}

}  // namespace tools
