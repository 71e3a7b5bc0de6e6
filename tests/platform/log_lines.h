// Collects the log's messages while it lives, for tests of what the player or developer is told. Those of
// other threads are left out: they come at any moment, also while the test reads.
#pragma once

#include <string>
#include <thread>
#include <vector>

#include "platform/base/log.h"

class LogLines {
  public:
    LogLines()
        : id_(platform::addLogListener(
              [this, own = std::this_thread::get_id()](const platform::LogMessage& message) {
                  if (std::this_thread::get_id() == own) lines.emplace_back(message.text);
              })) {}
    LogLines(const LogLines&) = delete;
    ~LogLines() { platform::removeLogListener(id_); }

    std::vector<std::string> lines;

  private:
    int id_;
};
