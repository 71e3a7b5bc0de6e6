#include "engine/board/live_level.h"
#include "engine/level/camera_shake.h"
#include "platform/drawing/camera.h"
#include "tests/platform/world_fixture.h"

using namespace platform;
using namespace engine;

class ShakeTest : public WorldTest {
  protected:
    ShakeTest() {
        Object& object = createObject("Camera");
        camera = &object.add<Camera>();
        object.add<CameraShake>();
        vibrations.registerFor(*this);
    }
    ~ShakeTest() override {
        World::shared().clear();
        EventSystem::instance().clear();
    }
    void blast(bool ignoreWaitTime = false) {
        EventSystem::instance().sendNow("EVENT_SHAKE_BY_JOLTIXEFFECT", 0.3f, 20, ignoreWaitTime);
    }
    void twoShakes() {
        EventSystem::instance().sendNow("EVENT_SHAKE_BYJOLTIXEFFECT2", 1.2f, 30, 0.04f, 0.04f, 1.0f, 15, 0.5f,
                                        0.5f);
    }
    int felt() {
        EventSystem::instance().tick();
        return std::exchange(felt_, 0);
    }
    bool shakes() {  // at some time of the next frames
        bool any = false;
        for (int i = 0; i < 6; ++i) {
            runFrames();
            any |= camera->shake != Vec2{};
        }
        return any;
    }

    LiveLevel level;
    Camera* camera;

  private:
    void feel(const Payload&) { ++felt_; }
    static inline const EventTable<ShakeTest> vibrations = {
        {"EVENT_TRIGGER_PHONE_VIBRATE", &ShakeTest::feel}};
    int felt_ = 0;
};

TEST_F(ShakeTest, BlastsKeepHalfASecondApart) {
    runFrames();
    blast();
    blast();  // in the same frame
    EXPECT_EQ(felt(), 2);
    EXPECT_TRUE(shakes());
    blast();
    EXPECT_EQ(felt(), 0);
    blast(true);
    EXPECT_EQ(felt(), 1);
    runSeconds(0.6);
    EXPECT_EQ(camera->shake, Vec2{});
    blast();
    EXPECT_EQ(felt(), 1);
}

TEST_F(ShakeTest, BlastsWaitForTheColourBomb) {
    runSeconds(1);
    twoShakes();
    EXPECT_TRUE(shakes());
    runSeconds(1.8);  // within the second one
    EXPECT_TRUE(shakes());
    blast();
    EXPECT_EQ(felt(), 0);
    runSeconds(0.6);
    EXPECT_EQ(camera->shake, Vec2{});
    EXPECT_FALSE(liveLevel().colorBombGathers);
    blast();
    EXPECT_EQ(felt(), 1);
    // Leaving the level in the middle holds nothing back in the next.
    twoShakes();
    destroy(&camera->object());
    runFrames(2);
    EXPECT_FALSE(liveLevel().colorBombGathers);
}
