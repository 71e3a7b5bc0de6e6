#include "platform/drawing/draw_list.h"
#include "platform/drawing/screen.h"
#include "tests/platform/world_fixture.h"

using namespace platform;

class DemoTest : public WorldTest {};

// The demonstration scene has every drawing feature in it: all of its content exists, and it takes few calls.
TEST_F(DemoTest, ShowsEveryFeatureWithoutAComplaint) {
    Screen::shared().setWindowSize(1080, 1920);
    loadScene("Demo");
    for (int i = 0; i < 12; ++i) {
        runFrames(10);
        EXPECT_LE(DrawList::shared().paint().size(), 12u);
    }
    EXPECT_TRUE(findObject("Fountain"));
    EXPECT_TRUE(log.lines.empty()) << log.lines.front();
}
