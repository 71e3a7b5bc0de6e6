#include "platform/app/frame_loop.h"

#include "platform/base/main_thread_queue.h"
#include "platform/storage/settings.h"
#include "tests/platform/temp_folder.h"
#include "tests/platform/world_fixture.h"

using namespace platform;

class FrameLoopTest : public WorldTest {};

TEST_F(FrameLoopTest, AResultFromOutsideEndsTheHoldAndIsStored) {
    TempFolder folder;
    Settings::shared().load();
    auto hold = std::make_unique<GameHold>();
    runFrames(10);
    EXPECT_EQ(gameClock().frame(), 0);

    MainThreadQueue::shared().post([&] { Settings::shared().setInt("coins", 10); });
    runFrames();
    Settings stored;
    stored.load();
    EXPECT_EQ(stored.getInt("coins"), 10);

    MainThreadQueue::shared().post([&] { hold = nullptr; });
    runFrames(3);
    EXPECT_EQ(gameClock().frame(), 3);
    Settings::shared().clear();
}
