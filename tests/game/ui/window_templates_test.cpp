#include "game/ui/window_templates.h"

#include "tests/game/expected_errors.h"
#include "tests/platform/world_fixture.h"

using namespace game;

class LocalResources : public WorldTest {};

TEST_F(LocalResources, AreThereInALaterFrameAndThenAtOnce) {
    const ExpectedErrors missing("local/missing"), withoutName("LocalResourcesManager");
    makeTemplate("local/window", "<object/>");
    std::string calls;
    const auto load = [&](const char* path) {
        WindowTemplates::loadAsync(
            path, [&](platform::Template asset) { calls += "[" + asset.name() + "]"; },
            [&](const std::string& reason) { calls += reason + "!"; });
    };
    WindowTemplates::whenAllLoaded = [&] { calls += "all"; };
    load("local/window");
    load("local/missing");
    EXPECT_EQ(calls, "");
    runFrames();
    EXPECT_EQ(std::exchange(calls, {}), "[local/window]Failed to load asset: local/missing![]all");

    load("local/window");
    load("");
    EXPECT_EQ(calls, "[local/window]Failed to load asset: ![]");
}
