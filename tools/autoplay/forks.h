// Copies of this process that work at the same time. Each begins with all that the program has in memory,
// which costs next to nothing, and what it prints comes back. There must be no other threads.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace tools {

class Forks {
  public:
    using Ended = std::function<void(const std::string& output, int status)>;  // as from waitpid()

    // Calls `work` in a new copy, which ends with the status that it returns.
    void start(const std::function<int()>& work, Ended ended);
    // Until one more has ended, and was told to whoever started it.
    void wait();
    int running() const { return int(copies_.size()); }

  private:
    struct Copy {
        int process;
        int pipe;
        std::string output;
        Ended ended;
    };
    std::vector<Copy> copies_;
};

}  // namespace tools
