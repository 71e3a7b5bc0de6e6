#include "engine/core/engine_config.h"

#include <map>

#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

class Settings : public WorldTest {};

TEST_F(Settings, TheGamesValuesReplaceTheEngines) {
    Engine engine;
    EXPECT_EQ(engine.engineConfig.Get("maxLife"), 5);
    engine.Init(std::map<std::string, float>{{"maxLife", 7.9f}},
                std::map<std::string, std::string>{{"api_service_url", "https://example.org"}});
    EXPECT_EQ(engine.engineConfig.GetInt("maxLife"), 7);
    EXPECT_EQ(engine.engineConfig.GetStr("api_service_url"), "https://example.org");

    EXPECT_TRUE(log.lines.empty());
    EXPECT_EQ(engine.engineConfig.Get("no such name"), -1);
    EXPECT_EQ(engine.engineConfig.GetStr("no such name"), "");
    EXPECT_EQ(log.lines.size(), 2u);
}

TEST_F(Settings, BothGroupsOfTheMovementTestAreComplete) {
    EngineConfig config;
    config.Add("bounce_time_b", 0.5f);
    config.Add("drop_continuity_b", 0.5f);
    config.SetJewelMoveConfig(false);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.bounce_time, 0.5f);
    EXPECT_FALSE(config.jewelMoveConfig.drop_continuity);
    config.SetJewelMoveConfig(true);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.bounce_time, 0.3f);
    EXPECT_FLOAT_EQ(config.jewelMoveConfig.GetChangeJewelTime(), 0.2f);
    EXPECT_TRUE(log.lines.empty());
}

}  // namespace
}  // namespace engine
