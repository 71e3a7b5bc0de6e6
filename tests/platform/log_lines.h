// Collects the log's messages while it lives, for tests of what the player or developer is told.
#pragma once

#include <string>
#include <vector>

#include "platform/base/log.h"

class LogLines {
  public:
    LogLines()
        : id_(platform::addLogListener(
              [this](const platform::LogMessage& message) { lines.emplace_back(message.text); })) {}
    LogLines(const LogLines&) = delete;
    ~LogLines() { platform::removeLogListener(id_); }

    std::vector<std::string> lines;

  private:
    int id_;
};
