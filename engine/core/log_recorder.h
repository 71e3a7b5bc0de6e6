// Keeps the last lines of the log in memory and mails them, in builds for quality assurance. What looks like
// a password or a key of somebody's account is taken out before a line leaves the program.
#pragma once

#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/singleton.h"

namespace engine {

class LogRecorder : public Singleton<LogRecorder> {
  public:
    static constexpr size_t mostLines = 5000;

    ~LogRecorder();
    // From now on. "[Log]", "[Warning]" or "[Error]" begins each line.
    void startRecording();
    // The last lines, oldest first.
    std::vector<std::string> logs(size_t most = SIZE_MAX) const;
    // Into NAME.txt in the player's folder; answers that name, or nothing when it can't be written.
    std::string saveToFile(std::string_view name) const;
    // Saves and mails all lines, unless there are none since the last mail.
    void send();

  private:
    mutable std::mutex mutex_;  // messages come from every thread
    std::deque<std::string> logs_;
    size_t count_ = 0;  // of all lines, also those that are gone
    size_t lastSendCount_ = 0;
    int listener_ = 0;
};

namespace SendEmail {
// Mails a file of the player's folder; a failure is logged.
void send(std::string_view subject, std::string_view file, std::string_view address);
}  // namespace SendEmail

}  // namespace engine
