// A frame in which nothing is created takes nothing from the heap, whatever moves in it; nor does the start
// of sequences once as many have run before.
#include <gtest/gtest.h>

#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/motion/tween.h"
#include "tests/heap_use.h"
#include "tests/platform/world_fixture.h"

using namespace platform;

namespace {

class Dancer : public Component {
    COMPONENT(Dancer, Component)
  public:
    Sequence dance(int steps) {
        for (int i = 0; i < steps; ++i) {
            co_await start(turn());
            co_await until([n = 0]() mutable { return ++n > 2; });
            co_await nextFixedStep();
        }
    }
    Sequence turn() { co_await seconds(0.03); }
};
DESCRIBE(Dancer) {}

}  // namespace

TEST_F(WorldTest, MovingThingsLeaveTheHeapAlone) {
    Object& thing = *clone(makeTemplate("dancer", R"(<object name="Dancer"><Dancer/><SpriteRenderer/>
        <ClipPlayer onShow="Sway"><clip name="Sway" end="loop">
          <track zoom="0: 1; 0.5: 2; 1: 1" alpha="0: 1; 1: 0" picture="0: one; 0.5: two"/></clip></ClipPlayer>
        <StateMachine><machine><state name="A"><clip length="0.1"/></state><state name="B"><clip length="0.1">
          <track SpriteRenderer.size="0: 1 1; 0.1: 2 2" rotation="0: 0; 0.1: 90"/></clip></state>
          <go from="A" to="B"/><go from="B" to="A" blend="0.05"/></machine></StateMachine></object>)"));
    Dancer& dancer = *thing.get<Dancer>();
    moveTo(thing, Vec2{3, 4}, 0.5f).backAndForth();
    chain().add(fadeTo(*thing.get<SpriteRenderer>(), 0, 0.1f)).wait(0.1f).loop();
    const auto round = [&] {
        for (int i = 0; i < 60; ++i) dancer.start(dancer.dance(3));
        runFrames(90);
        return SequenceRunner::shared().runningCount();
    };
    EXPECT_EQ(round(), 0);
    const uint64_t before = heapAllocations();
    EXPECT_EQ(round(), 0);
    EXPECT_EQ(heapAllocations() - before, 0);
}
