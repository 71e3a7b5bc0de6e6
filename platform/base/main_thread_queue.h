// Hands results from other threads to the main thread, where all game code runs. The frame loop pumps it once
// a frame; network, advertising and cloud services post to it.
#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace platform {

class MainThreadQueue {
  public:
    static MainThreadQueue& shared();

    // From any thread.
    void post(std::function<void()> call);
    // After so many seconds of real time, also while the game is held. From the main thread.
    void postAfter(double seconds, std::function<void()> call);

    // Runs what was posted until now, in that order. What these calls post themselves waits for the next
    // time.
    void pump();

  private:
    std::mutex mutex_;
    std::vector<std::function<void()>> calls_;
    struct Later {
        double end;
        std::function<void()> call;
    };
    std::vector<Later> later_;  // the main thread's
};

}  // namespace platform
