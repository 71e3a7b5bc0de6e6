#include "platform/motion/tween.h"

#include <gmock/gmock.h>

#include "tests/platform/world_fixture.h"

using namespace platform;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

// A component with something of each kind to change.
class Lamp : public Component {
    COMPONENT(Lamp, Component)
  public:
    float light = 0;
    Color color;
    int step() const { return step_; }
    void setStep(int step) { step_ = step, ++calls; }
    int calls = 0;

  private:
    int step_ = 0;
};
DESCRIBE(Lamp) {}

class TweenTest : public WorldTest {
  public:
    Object& object = createObject("Piece");
    Lamp& lamp = object.add<Lamp>();
    std::vector<std::string> calls;

    std::function<void()> note(std::string text) {
        return [this, text] { calls.push_back(text); };
    }
    std::vector<std::string> taken() { return std::exchange(calls, {}); }
    int framesUntil(const std::function<bool()>& condition) {
        int frames = 0;
        while (!condition() && frames < 1000) runFrames(), ++frames;
        return frames;
    }
};

}  // namespace

TEST_F(TweenTest, EndsAfterAsManyFramesAsAWaitAndExactlyAtItsEnd) {
    for (const float seconds : {0.0f, -1.0f, 0.01f, 0.07f, 0.1f, 0.3f, 1.0f}) {
        object.setPosition({1, 2, 3});
        const TweenHandle tween = moveTo(object, Vec2{0.1f, -7}, seconds).then(note("done"));
        const int frames = framesUntil([&] { return !calls.empty(); });
        EXPECT_EQ(frames, seconds <= 0 ? 0 : framesFor(seconds)) << seconds;
        EXPECT_EQ(object.position(), Vec3(0.1f, -7, 3)) << seconds;
        EXPECT_FALSE(tween.running());
        EXPECT_THAT(taken(), ElementsAre("done"));
    }
    EXPECT_EQ(Tweens::shared().runningCount(), 0);
}

TEST_F(TweenTest, FollowsItsEasing) {
    change(lamp, &Lamp::light, 100, 1.0f);
    runFrames(30);
    EXPECT_NEAR(lamp.light, 75, 0.01);  // out-quad where nobody says otherwise
    change(lamp, &Lamp::light, 175, 1).ease(Ease::linear);
    stopTweens(createObject("Another"));
    runFrames(15);
    EXPECT_NEAR(lamp.light, 100, 0.01);

    // Every curve joins its ends; "out" is "in" turned round, and "inOut" is the same from both sides.
    const Choices& all = easeChoices();
    for (const auto& [name, ease] : all) {
        EXPECT_EQ(eased(Ease(ease), 0), 0) << name;
        EXPECT_EQ(eased(Ease(ease), 1), 1) << name;
        EXPECT_NEAR(eased(Ease(ease), 0.000001f), 0, 0.002) << name;
        EXPECT_NEAR(eased(Ease(ease), 0.999999f), 1, 0.002) << name;
    }
    for (size_t i = 1; i < all.size(); i += 3)
        for (const float t : {0.1f, 0.3f, 0.6f, 0.8f}) {
            EXPECT_NEAR(eased(Ease(i), t), 1 - eased(Ease(i + 1), 1 - t), 0.001) << all[i].first;
            EXPECT_NEAR(eased(Ease(i + 2), t), 1 - eased(Ease(i + 2), 1 - t), 0.001) << all[i + 2].first;
        }
}

TEST_F(TweenTest, EndsWithItsTargetAsItsKindAsks) {
    struct Case {
        const char* what;
        std::function<void()> change;
        bool moves, fades;  // go on
    };
    const Case cases[] = {
        {"hidden", [&] { object.setActive(false); }, false, true},
        {"hidden and used again at once", [&] { object.setActive(false), object.setActive(true); }, false,
         true},
        {"component switched off", [&] { lamp.setEnabled(false); }, true, true},
        {"destroyed", [&] { destroyNow(&object); }, false, false},
    };
    for (const Case& test : cases) {
        object.setActive(true);
        object.setPosition({});
        lamp.light = 0;
        moveTo(object, Vec2{1, 0}, 0.1f).then(note("moved")).onEnd(note("move ended"));
        change(lamp, &Lamp::light, 1, 0.1f).then(note("faded")).onEnd(note("fade ended"));
        runFrames(2);
        test.change();
        EXPECT_EQ(isTweening(object), test.fades) << test.what;
        runFrames(10);
        std::vector<std::string> expected = {"move ended"};
        if (test.moves) expected.insert(expected.begin(), "moved");
        if (test.fades) expected.push_back("faded");
        expected.push_back("fade ended");
        EXPECT_THAT(taken(), testing::UnorderedElementsAreArray(expected)) << test.what;
    }
}

TEST_F(TweenTest, OnAHiddenTargetFadesStartAndMovesDoNot) {
    object.setActive(false);
    change(lamp, &Lamp::light, 1, 0.1f).then(note("faded"));
    scaleTo(object, 2, 0.1f).then(note("scaled"));
    scaleTo(object, 3, 0).then(note("set"));
    runFrames(6);
    EXPECT_THAT(taken(), ElementsAre("set", "faded"));
    EXPECT_EQ(object.localScale(), (Vec2{3, 3}));
}

TEST_F(TweenTest, LoopsDelaysAndSnaps) {
    change(lamp, &Lamp::light, 10, 0.1f).ease(Ease::linear).loop(2).delay(0.1f).then(note("done"));
    runFrames(6);
    EXPECT_EQ(lamp.light, 0);
    std::vector<float> seen;
    for (int i = 0; i < 4; ++i) runFrames(3), seen.push_back(lamp.light);
    EXPECT_THAT(seen, testing::Pointwise(testing::FloatNear(0.01f), {5.0f, 0.0f, 5.0f, 10.0f}));
    EXPECT_THAT(taken(), ElementsAre("done"));

    const TweenHandle pulse = change(lamp, &Lamp::light, 0, 0.1f).ease(Ease::linear).backAndForth().snap();
    seen.clear();
    for (int i = 0; i < 6; ++i) runFrames(2), seen.push_back(lamp.light);
    EXPECT_THAT(seen, ElementsAre(7, 3, 0, 3, 7, 10));
    TweenHandle(pulse).stop();
    runFrames(3);
    EXPECT_EQ(lamp.light, 10);

    change(lamp, &Lamp::step, &Lamp::setStep, 3, 0.1f).backAndForth(2);
    runFrames(12);
    EXPECT_EQ(lamp.step(), 0);
}

TEST_F(TweenTest, ACountCallsForEachNewNumberAndAlwaysForTheLast) {
    std::vector<int> shown;
    const auto show = [&](int number) { shown.push_back(number); };
    countTo(object, 16'777'217, 16'777'214, 0.5f, show);
    runSeconds(0.5);
    EXPECT_THAT(shown, ElementsAre(16'777'217, 16'777'216, 16'777'215, 16'777'214));
    shown.clear();
    countTo(object, 5, 5, 0, show);
    EXPECT_THAT(shown, ElementsAre(5));
}

TEST_F(TweenTest, AChainHandsTheRestOfAFrameToItsNextStep) {
    auto moves = chain();
    for (int i = 1; i <= 10; ++i)
        std::move(moves).add(moveTo(object, Vec2{float(i), 0}, 0.07f).ease(Ease::linear));
    { auto started = std::move(moves).then(note("done")); }
    for (int frame = 1; frame <= 42; ++frame) {
        EXPECT_THAT(taken(), IsEmpty());
        runFrames();
        EXPECT_NEAR(object.position().x, frame / 4.2, 0.001);
    }
    EXPECT_THAT(taken(), ElementsAre("done"));
}

TEST_F(TweenTest, AChainRunsItsStepsInOrder) {
    chain()
        .call(note("begin"))
        .add(change(lamp, &Lamp::light, 10, 0.1f).then(note("first")))
        .with(moveTo(object, Vec2{1, 0}, 0.2f).then(note("beside")))
        .wait(0.1f)
        .add(change(lamp, &Lamp::light, 0, 0.1f).then(note("second")))
        .call(note("end"))
        .loop(2)
        .then(note("done"));
    EXPECT_THAT(taken(), ElementsAre("begin"));
    runFrames(12);
    EXPECT_THAT(taken(), ElementsAre("first", "beside"));
    runFrames(6);
    EXPECT_EQ(lamp.light, 10);
    runFrames(6);
    EXPECT_THAT(taken(), ElementsAre("second", "end", "begin"));
    runFrames(24);
    EXPECT_THAT(taken(), ElementsAre("first", "beside", "second", "end", "done"));
    EXPECT_EQ(Tweens::shared().runningCount(), 0);
}

TEST_F(TweenTest, CallbacksMayStopAndStartOthersAndFail) {
    TweenHandle self;
    self = chain()
               .call([&] { self.stop(); })  // runs at once, when it has no handle yet
               .wait(0.05f)
               .call([&] {
                   self.stop();
                   for (int i = 0; i < 20; ++i) moveTo(object, Vec2{1, 1}, 0.1f);
               })
               .call(note("never"))
               .then(note("never"))
               .onEnd(note("ended"));
    change(lamp, &Lamp::light, 1, 0.05f).then([] { throw std::runtime_error("no piece"); });
    runFrames(3);
    EXPECT_THAT(taken(), ElementsAre("ended"));
    EXPECT_THAT(log.lines, ElementsAre(testing::HasSubstr("no piece")));
    EXPECT_EQ(Tweens::shared().runningCount(), 20);
    stopTweens(object);
    EXPECT_EQ(Tweens::shared().runningCount(), 0);
}

TEST_F(TweenTest, AnArcFlightArrivesExactlyOnce) {
    object.setPosition({0, 0, 2});
    flyArc(object, {4, 0, 2}, 5, 0.03f, note("arrived"));
    runFrames(23);  // the middle of 0.03 + 0.7 s
    EXPECT_NEAR(object.position().x, 2, 0.1);
    EXPECT_NEAR(object.position().y, 2.5, 0.05);
    EXPECT_EQ(framesUntil([&] { return !calls.empty(); }), framesFor(0.73) - 23);
    EXPECT_EQ(object.position(), Vec3(4, 0, 2));
    runFrames(5);
    EXPECT_THAT(taken(), ElementsAre("arrived"));

    const std::pair<const char*, std::function<void()>> ends[] = {
        {"stopped", [&] { stopTweens(object); }},
        {"hidden", [&] { object.setActive(false); }},
        {"hidden from the start", [] {}},
        {"destroyed", [&] { destroy(&object); }},
    };
    for (const auto& [what, end] : ends) {
        flyArc(object, {1, 1}, 5, 0, note("arrived"));
        runFrames(5);
        end();
        runFrames(60);
        EXPECT_THAT(taken(), ElementsAre("arrived")) << what;
    }
}

TEST_F(TweenTest, ASequenceWaitsForATween) {
    const auto run = [](TweenTest& test, Lamp& host) -> Sequence {
        co_await moveTo(test.object, Vec2{1, 0}, 0.1f).ease(Ease::linear);
        test.note("moved")();
        co_await chain().wait(0.05f).add(scaleTo(test.object, 2, 5));
        test.note("hidden")();
        co_await change(host, &Lamp::light, 1, 0);
        test.note("at once")();
    };
    Lamp& host = createObject("Host").add<Lamp>();
    host.start(run(*this, host));
    runFrames(6);
    EXPECT_THAT(taken(), ElementsAre("moved"));
    runFrames(6);
    object.setActive(false);
    EXPECT_THAT(taken(), IsEmpty());
    runFrames(1);
    EXPECT_THAT(taken(), ElementsAre("hidden", "at once"));
}

TEST_F(TweenTest, TurnsTheShorterWay) {
    object.setLocalRotation(350);
    turnTo(object, 10, 0.1f).ease(Ease::linear);
    runFrames(3);
    EXPECT_NEAR(std::remainder(object.localRotation(), 360), 0, 0.01);
    runFrames(3);
    EXPECT_NEAR(object.localRotation(), 10, 0.01);
}

TEST_F(TweenTest, AShakeStaysWithinItsStrengthAndComesBack) {
    object.setLocalPosition({3, 4});
    for (const bool stopped : {false, true}) {
        const TweenHandle handle = shake(object, {.seconds = 0.5f, .strength = {0, 0.1f}, .swings = 20});
        float widest = 0;
        for (int i = 0; i < (stopped ? 9 : 30); ++i) {
            runFrames();
            const Vec3 offset = object.localPosition() + Vec3(-3, -4);
            EXPECT_NEAR(offset.x, 0, 0.0001);
            EXPECT_LE(std::abs(offset.y), 0.1 * std::sqrt(2) + 0.001);
            widest = std::max(widest, std::abs(offset.y));
        }
        EXPECT_GT(widest, 0.05);
        if (stopped) TweenHandle(handle).stop();
        EXPECT_EQ(object.localPosition(), Vec3(3, 4));
    }
}
