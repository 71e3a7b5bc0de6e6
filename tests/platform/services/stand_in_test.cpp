#include "platform/services/stand_in.h"

#include <gtest/gtest.h>

#include "platform/base/clock.h"
#include "platform/base/main_thread_queue.h"

using namespace platform;

TEST(StandIns, AnswerAsOftenAndAsLateAsTold) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 1));
    const struct {
        StandInAnswer answer;
        const char *atOnce, *inTheEnd;
    } cases[] = {
        {StandInAnswer::ok, "yes ", "yes "},
        {StandInAnswer::fail, "no ", "no "},
        {StandInAnswer::hang, "", ""},
        {StandInAnswer::late, "", "yes "},
        {StandInAnswer::twice, "yes yes ", "yes yes "},
    };
    for (const auto& row : cases) {
        StandInControl control("shop");
        ASSERT_TRUE(setStandIn("shop", row.answer));
        std::string heard;
        control.reply([&](bool ok) { heard += ok ? "yes " : "no "; });
        const auto run = [](int frames) {
            for (; frames > 0; --frames) {
                Clock::shared().advanceHeldFrame();
                MainThreadQueue::shared().pump();
            }
        };
        run(60);
        EXPECT_EQ(heard, row.atOnce) << standInAnswers[size_t(row.answer)];
        run(60 * 60);
        EXPECT_EQ(heard, row.inTheEnd) << standInAnswers[size_t(row.answer)];
    }
    Clock::shared().reset();
    // Each control went out of scope with its round, so the name is unknown again.
    EXPECT_FALSE(setStandIn("shop", StandInAnswer::ok)) << "it has gone";
}
