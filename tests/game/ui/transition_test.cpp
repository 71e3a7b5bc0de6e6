// Changes of scene behind the loading picture.
#include "game/ui/transition.h"

#include "engine/core/vavara_zodada_data.h"
#include "tests/platform/world_fixture.h"

using namespace platform;

using game::Transition;

class Transitions : public WorldTest {
  protected:
    Transitions() {
        for (const char* name : {"A", "B"}) makeScene(name, "<scene><object/></scene>");
        loadScene("A");
        runFrames(2);
    }
    static bool covered() { return engine::VavaraZodadaData::WaitLoading(); }
    bool waitFor(std::string_view scene) {
        for (int i = 0; i < 180 && currentScene() != scene; ++i) runFrames();
        return currentScene() == scene;
    }
};

TEST_F(Transitions, ShowTheLoadingPictureUntilTheSceneIsThere) {
    EXPECT_TRUE(Transition::LoadLevel("B"));
    EXPECT_TRUE(covered());
    EXPECT_FALSE(Transition::LoadLevel("A")) << "a second tap";
    EXPECT_TRUE(waitFor("B"));
    EXPECT_TRUE(covered());
    runSeconds(0.3);
    EXPECT_FALSE(covered());

    Transition::LoadLevel("A", {}, false);
    runFrames(2);
    EXPECT_EQ(currentScene(), "A");
    EXPECT_FALSE(covered());
}

TEST_F(Transitions, FollowOneAnother) {
    Transition::LoadLevel("B");
    EXPECT_TRUE(waitFor("B"));
    EXPECT_TRUE(Transition::LoadLevel("A")) << "asked for by the new scene while the picture fades";
    EXPECT_TRUE(waitFor("A"));
    runSeconds(0.3);
    EXPECT_FALSE(covered());
}
