// A run of this program beside the editor, without a window: for work that takes seconds while the designer
// goes on. What it prints is collected.
#pragma once

#include <sys/types.h>

#include <optional>
#include <string>
#include <vector>

namespace tools {

class RunBeside {
  public:
    // With these options. Throws when it can't be started.
    explicit RunBeside(const std::vector<std::string>& options);
    ~RunBeside();  // ends it
    RunBeside(const RunBeside&) = delete;

    // Never waits; the exit status once it has ended.
    std::optional<int> look();
    const std::string& output() const { return output_; }

  private:
    pid_t process_ = 0;  // 0: it has ended
    int pipe_ = -1;
    std::string output_;
    std::optional<int> status_;
};

}  // namespace tools
