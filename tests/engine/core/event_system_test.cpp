#include "engine/core/event_system.h"

#include "tests/heap_use.h"
#include "tests/platform/world_fixture.h"

using namespace engine;

namespace {

// Writes down what it is told, as "id:values".
class Listener {
  public:
    explicit Listener(std::string name = "") : name_(std::move(name)) {}
    void hear(EventId id, const Payload& payload) {
        std::string line = name_ + std::string(id.text()) + ":";
        for (const Value& value : payload.all())
            line += value.kind() == Value::Kind::text ? "'" + value.asText() + "'"
                                                      : std::to_string(value.asInt()) + " ";
        heard.push_back(line);
        if (then) then();
    }
    std::function<void()> then;
    static inline std::vector<std::string> heard;

  private:
    std::string name_;
};

class Widget : public Component {
    COMPONENT(Widget, Component)
  public:
    void hear(const Payload&) { ++heard; }
    static inline int heard = 0;
};
DESCRIBE(Widget) {}

class EventSystemTest : public WorldTest {
  protected:
    EventSystemTest() {
        EventSystem::instance().clear();
        Listener::heard.clear();
    }
    void listen(EventId id, Listener& listener) { events.addHandler(id, {listener, &Listener::hear}); }
    EventSystem& events = EventSystem::instance();
    Listener a{"a "}, b{"b "};
    using Lines = std::vector<std::string>;
};

TEST_F(EventSystemTest, PayloadsArriveAsTheyWerePushed) {
    listen("X", a);
    events.sendNow("X");
    events.sendNow("X", 5, 6);
    events.sendNow("X", ValueList{7, 8});
    events.send("X", 5);
    EXPECT_EQ(Listener::heard, (Lines{"a X:''", "a X:5 6 ", "a X:7 8 "}));
    events.tick();
    EXPECT_EQ(Listener::heard.back(), "a X:5 ");
}

TEST_F(EventSystemTest, HandlersHearInOrderOfRegistrationAndOnce) {
    listen("X", a);
    listen("X", b);
    listen("X", a);
    events.sendNow("X", 1);
    events.removeHandler("X", {a, &Listener::hear});
    events.sendNow("X", 2);
    EXPECT_EQ(Listener::heard, (Lines{"a X:1 ", "b X:1 ", "b X:2 "}));
}

TEST_F(EventSystemTest, HandlersMayChangeTheBusWhileItDelivers) {
    listen("X", a);
    listen("X", b);
    a.then = [&] {
        a.then = nullptr;
        events.removeHandler("X", {b, &Listener::hear});
        events.send("Y", 2);
    };
    listen("Y", a);
    events.send("X", 1);
    events.tick();
    EXPECT_EQ(Listener::heard, (Lines{"a X:1 ", "b X:1 ", "a Y:2 "}));
}

TEST_F(EventSystemTest, AFailingHandlerEndsOnlyItsOwnDelivery) {
    listen("X", a);
    listen("X", b);
    a.then = [] { throw std::runtime_error("broken"); };
    events.send("X", 1);
    events.send("X", 2);
    events.tick();
    EXPECT_EQ(Listener::heard, (Lines{"a X:1 ", "b X:1 ", "a X:2 ", "b X:2 "}));
    EXPECT_THROW(events.sendNow("X", 3), std::runtime_error);
}

TEST_F(EventSystemTest, DelayedEventsComeOneATickAndOncePerId) {
    listen("X", a);
    listen("Y", a);
    events.sendLater("X", 1);
    events.sendLater("X", 2);
    events.sendLater("Y", 3);
    runFrames();
    EXPECT_EQ(Listener::heard, (Lines{"a X:1 "}));
    runFrames();
    EXPECT_EQ(Listener::heard, (Lines{"a X:1 ", "a Y:3 "}));
}

TEST_F(EventSystemTest, ADestroyedComponentHearsNothing) {
    Widget::heard = 0;
    Object& object = createObject("widget");
    events.addHandler("X", {object.add<Widget>(), &Widget::hear});
    events.sendNow("X");
    destroyNow(&object);
    events.sendNow("X");
    EXPECT_EQ(Widget::heard, 1);
}

TEST_F(EventSystemTest, ReadingAPayloadWronglyNamesTheFault) {
    const Value values[] = {Value(1), Value("text")};
    const Payload payload(values);
    EXPECT_EQ(payload.get<float>(0, 9), 1);
    EXPECT_EQ(payload.get<int>(5, 9), 9);
    EXPECT_THROW(payload[2], ValueError);
    EXPECT_THROW(payload[1].asInt(), ValueError);
}

// What components send as their last word is still kept.
class Farewell : public Component {
    COMPONENT(Farewell, Component)
  public:
    void onPause(bool) override { EventSystem::instance().send("BYE", 1); }
    void onQuit() override { EventSystem::instance().send("BYE", 2); }
};
DESCRIBE(Farewell) {}

TEST_F(EventSystemTest, SmallPayloadsStayOffTheHeap) {
    struct Counter {
        void hear(const Payload& payload) { sum += payload[0].asInt(); }
        int sum = 0;
    } counters[5];
    for (Counter& counter : counters) events.addHandler("EVENT_COUNT", {counter, &Counter::hear});
    const auto push = [&] {
        for (int i = 0; i < 500; ++i) {
            events.sendNow("EVENT_COUNT", 1, 2, 3, 4, 5);
            events.send("EVENT_COUNT", 1);
        }
        events.tick();
    };
    push();  // the queue grows once
    const uint64_t before = heapAllocations();
    push();
    EXPECT_EQ(heapAllocations() - before, 0u);
    EXPECT_EQ(counters[4].sum, 2000);
}

TEST_F(EventSystemTest, PauseAndQuitDeliverWhatWaits) {
    listen("BYE", a);
    createObject("Guest").add<Farewell>();
    runFrames(1);
    { GameHold hold; }
    EXPECT_EQ(Listener::heard, (Lines{"a BYE:1 "}));
    FrameLoop::shared().quit();
    EXPECT_EQ(Listener::heard, (Lines{"a BYE:1 ", "a BYE:1 ", "a BYE:2 "}));
}

}  // namespace
