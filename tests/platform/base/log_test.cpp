#include "platform/base/log.h"

#include <gmock/gmock.h>

#include "tests/platform/log_lines.h"

using namespace platform;

TEST(Log, ListenersHearMessagesOfTheWantedLevels) {
    LogLines log;
    testing::internal::CaptureStderr();
    writeLog(LogLevel::warning, "no picture", "board.xml");
    setLogLevel(LogLevel::error);
    logWarning("dropped");
    logError("code ", 7);
    setLogLevel(LogLevel::info);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "warning: no picture (board.xml)\nerror: code 7\n");
    EXPECT_THAT(log.lines, testing::ElementsAre("no picture", "code 7"));
}

TEST(Log, AListenerMayLogAndLeave) {
    int heard = 0;
    int id = 0;
    id = addLogListener([&](const LogMessage&) {
        ++heard;
        logInfo("heard");
        removeLogListener(id);
    });
    logInfo("one");
    logInfo("two");
    EXPECT_EQ(heard, 1);
}
