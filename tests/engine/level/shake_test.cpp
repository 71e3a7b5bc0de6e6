#include "engine/core/hooks.h"
#include "engine/level/camera_shake.h"
#include "platform/drawing/camera.h"
#include "tests/platform/world_fixture.h"

using namespace engine;

class ShakeTest : public WorldTest {
  protected:
    ShakeTest() {
        Object& object = createObject("Camera");
        camera = &object.add<Camera>();
        object.add<CameraShake>();
        GameHooks::instance().mayVibrate = [] {
            ++felt_;
            return false;
        };
    }
    ~ShakeTest() override {
        World::shared().clear();
        GameHooks::instance() = {};
    }
    void blast(bool ignoreWaitTime = false) { CameraShake::blast({.seconds = 0.3f}, ignoreWaitTime); }
    void twoShakes() { CameraShake::trembleTwice({1.2f, {0.04f, 0.04f}, 30}, {1, {0.5f, 0.5f}, 15}); }
    static int felt() { return std::exchange(felt_, 0); }
    bool shakes() {  // at some time of the next frames
        bool any = false;
        for (int i = 0; i < 6; ++i) {
            runFrames();
            any |= camera->shake != Vec2{};
        }
        return any;
    }

    Camera* camera;

  private:
    static inline int felt_ = 0;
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
    blast();
    EXPECT_EQ(felt(), 0);
    runSeconds(1.2);  // within the second one
    blast();
    EXPECT_EQ(felt(), 1);
    EXPECT_TRUE(shakes());
    runSeconds(1);
    EXPECT_EQ(camera->shake, Vec2{});
}
