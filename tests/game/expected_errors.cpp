#include "tests/game/expected_errors.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <iostream>
#include <thread>
#include <vector>

#include "platform/base/log.h"

namespace {

// Tests without a scene have no place for windows.
std::vector<std::string_view> expected{"No canvas "};

class LogWatch : public testing::EmptyTestEventListener {
    using Result = testing::TestInfo;

    void OnTestStart(const Result&) override {
        platform::setLogFile(nullptr);
        log_.clear();
        error_.clear();
        listener_ = platform::addLogListener([this, own = std::this_thread::get_id()](const auto& message) {
            if (std::this_thread::get_id() == own) hear(message);  // others come at any moment
        });
    }
    void OnTestEnd(const Result& test) override {
        platform::removeLogListener(listener_);
        platform::setLogFile(stderr);
        if (!error_.empty()) ADD_FAILURE() << test.name() << " doesn't expect this error: " << error_;
        if (test.result()->Failed()) std::cerr << log_;
    }
    void hear(const platform::LogMessage& message) {
        log_.append(message.text).append("\n");
        const auto isKnown = [&](std::string_view part) {
            return message.text.find(part) != message.text.npos;
        };
        if (message.level == platform::LogLevel::error && error_.empty() &&
            std::ranges::none_of(expected, isKnown))
            error_ = message.text;
    }

    std::string log_, error_;
    int listener_ = 0;
};

const bool watching = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new LogWatch);
    return true;
}();

}  // namespace

ExpectedErrors::ExpectedErrors(std::string_view part) : part_(part) { expected.push_back(part); }
ExpectedErrors::~ExpectedErrors() { expected.erase(std::ranges::find(expected, part_)); }
