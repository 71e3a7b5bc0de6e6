#include "engine/core/engine_config.h"

#include <map>

#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

class Settings : public WorldTest {};

TEST_F(Settings, TheGamesValuesReplaceTheEngines) {
    Engine engine;
    EXPECT_EQ(engine.engineConfig.get("maxLife"), 5);
    engine.init(std::map<std::string, float>{{"maxLife", 7.9f}},
                std::map<std::string, std::string>{{"api_service_url", "https://example.org"}});
    EXPECT_EQ(engine.engineConfig.getInt("maxLife"), 7);
    EXPECT_EQ(engine.engineConfig.getText("api_service_url"), "https://example.org");

    EXPECT_TRUE(log.lines.empty());
    EXPECT_EQ(engine.engineConfig.get("no such name"), -1);
    EXPECT_EQ(engine.engineConfig.getText("no such name"), "");
    EXPECT_EQ(log.lines.size(), 2u);
}

TEST_F(Settings, BothGroupsOfTheMovementTestAreComplete) {
    EngineConfig config;
    config.add("bounce_time_b", 0.5f);
    config.add("drop_continuity_b", 0.5f);
    config.chooseMoveConfig(false);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.bounceTime, 0.5f);
    EXPECT_FALSE(config.jewelMoveConfig.dropContinuity);
    config.chooseMoveConfig(true);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.bounceTime, 0.3f);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.swapTime(), 0.2f);
    EXPECT_TRUE(log.lines.empty());
}

}  // namespace
}  // namespace engine
