#include "engine/core/message_center.h"

#include <gtest/gtest.h>

#include "tests/platform/log_lines.h"

namespace engine {
namespace {

const Message<int, std::string> told{"told"};

struct Listener {
    std::string heard;
    Listener* next = nullptr;  // comes while it listens
    bool fails = false;

    void hear(int number, const std::string& word) {
        heard += word + std::to_string(number);
        if (next) MessageCenter::instance().addListener(told, *next, &Listener::hear);
        if (next) MessageCenter::instance().removeListener(told, *this, &Listener::hear);
        if (fails) throw std::runtime_error("deaf");
    }
};

TEST(MessageCenter, TellsThoseWhoListenWhenItIsSent) {
    MessageCenter center;
    Listener first, second;
    center.send(told, 0, "nobody");
    for (Listener* listener : {&first, &second, &first}) center.addListener(told, *listener, &Listener::hear);
    center.send(told, 1, "a");
    center.removeListener(told, first, &Listener::hear);
    center.removeListener(told, first, &Listener::hear);
    center.send(told, 2, "b");
    EXPECT_EQ(first.heard, "a1");
    EXPECT_EQ(second.heard, "a1b2");
}

TEST(MessageCenter, LetsNobodyDisturbTheOthers) {
    const LogLines log;
    MessageCenter& center = MessageCenter::instance();
    Listener leaving, failing, last, coming;
    leaving.next = &coming;
    failing.fails = true;
    for (Listener* listener : {&leaving, &failing, &last})
        center.addListener(told, *listener, &Listener::hear);
    center.send(told, 1, "a");
    center.send(told, 2, "b");
    EXPECT_EQ(leaving.heard, "a1");
    EXPECT_EQ(last.heard, "a1b2");
    EXPECT_EQ(coming.heard, "b2");
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_NE(log.lines[0].find("deaf"), std::string::npos);
    for (Listener* listener : {&failing, &last, &coming})
        center.removeListener(told, *listener, &Listener::hear);
}

}  // namespace
}  // namespace engine
