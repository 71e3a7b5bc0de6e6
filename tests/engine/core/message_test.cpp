#include "engine/core/message.h"

#include <gtest/gtest.h>

#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

const Message<int, std::string> told;

class Listener : public Component {
    COMPONENT(Listener, Component)
  public:
    std::string heard;
    Listener* next = nullptr;  // comes while it listens
    bool fails = false;

    void onCreate() override { told.add(*this, &Listener::hear); }
    void hear(int number, std::string word) {
        heard += word + std::to_string(number);
        if (next) told.add(*next, &Listener::hear);
        if (fails) throw std::runtime_error("deaf");
    }
};
DESCRIBE(Listener) {}

class Messages : public WorldTest {
  protected:
    ~Messages() override { EventSystem::instance().clear(); }
    static Listener& listener() { return createObject("").add<Listener>(); }
};

TEST_F(Messages, ReachThoseWhoListenWhenTheyAreSent) {
    told.send(0, "nobody");
    Listener& first = listener();
    told.send(1, "a");
    Listener& second = listener();
    told.sendLater(2, "b");
    told.send(3, "c");
    EventSystem::instance().tick();
    EXPECT_EQ(first.heard, "a1c3b2");
    EXPECT_EQ(second.heard, "c3b2");
    destroy(&first.object());
    runFrames();
    told.send(4, "d");
    EXPECT_EQ(second.heard, "c3b2d4");
}

TEST_F(Messages, LetNobodyDisturbTheOthers) {
    Listener &failing = listener(), &last = listener(), &coming = listener();
    told.remove(coming);
    failing.fails = true;
    failing.next = &coming;
    told.send(1, "a");
    failing.next = nullptr;
    told.send(2, "b");
    EXPECT_EQ(last.heard, "a1b2");
    EXPECT_EQ(coming.heard, "b2");
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_NE(log.lines[0].find("deaf"), std::string::npos);
    log.lines.clear();
}

}  // namespace
}  // namespace engine
