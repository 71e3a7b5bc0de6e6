// Changes of scene behind the loading picture.
#include "game/ui/transition.h"

#include "game/player/player.h"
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
    bool waitFor(std::string_view scene) {
        for (int i = 0; i < 180 && currentScene() != scene; ++i) runFrames();
        return currentScene() == scene;
    }
};

TEST_F(Transitions, ShowTheLoadingPictureUntilTheSceneIsThere) {
    EXPECT_TRUE(Transition::loadLevel("B"));
    EXPECT_TRUE(Transition::isLoading());
    EXPECT_FALSE(Transition::loadLevel("A")) << "a second tap";
    EXPECT_TRUE(waitFor("B"));
    EXPECT_TRUE(Transition::isLoading());
    runSeconds(0.3);
    EXPECT_FALSE(Transition::isLoading());

    Transition::loadLevel("A", {}, false);
    runFrames(2);
    EXPECT_EQ(currentScene(), "A");
    EXPECT_FALSE(Transition::isLoading());
}

TEST_F(Transitions, FollowOneAnother) {
    Transition::loadLevel("B");
    EXPECT_TRUE(waitFor("B"));
    EXPECT_TRUE(Transition::loadLevel("A")) << "asked for by the new scene while the picture fades";
    EXPECT_TRUE(waitFor("A"));
    runSeconds(0.3);
    EXPECT_FALSE(Transition::isLoading());
}
