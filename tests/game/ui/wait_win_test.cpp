#include "game/ui/wait_win.h"

#include "engine/core/kw_game_data.h"
#include "tests/platform/world_fixture.h"

using namespace game;
using engine::KwGameData::isShowWaiting;

class WaitWinTest : public WorldTest {};

TEST_F(WaitWinTest, ThereIsOneAtATimeUntilTheAnswerIsThere) {
    EXPECT_FALSE(WaitWin::OpenWaitWin()) << "no canvas";
    createObject("CanvasH2");
    int calls = 0;
    EXPECT_TRUE(WaitWin::OpenWaitWin(0.5f, [&] { ++calls; }));
    EXPECT_TRUE(isShowWaiting);
    EXPECT_FALSE(WaitWin::OpenWaitWin());
    runSeconds(0.4);
    EXPECT_EQ(calls, 0);
    runSeconds(0.2);
    EXPECT_GT(calls, 0);
    WaitWin::CloseWaitWin();
    WaitWin::CloseWaitWin();
    EXPECT_FALSE(isShowWaiting);

    EXPECT_TRUE(WaitWin::OpenWaitWin());
    World::shared().clear();
    EXPECT_FALSE(isShowWaiting) << "it goes with its scene";
}
