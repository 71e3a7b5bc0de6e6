#include "platform/sound/audio_source.h"
#include "tests/game/played_level.h"

class LevelMusicTest : public PlayedLevel {};

TEST_F(LevelMusicTest, SuitsTheLevel) {
    const struct {
        int level, reached;
        std::string_view tune;
    } cases[] = {
        {3, 200, "levelMusic"},    // played again
        {120, 120, "hardMusic"},   // hard
        {122, 122, "farMusic"},    // far
        {235, 235, "hardMusic"},   // both
        {9501, 40, "levelMusic"},  // beside the map
        {9501, 200, "farMusic"},   // the same, later
    };
    for (const auto& each : cases) {
        game::Player::instance().openedLevel = each.reached;
        open(each.level);
        const auto* source = platform::findObject("BackgroundMusic")->get<platform::AudioSource>();
        EXPECT_TRUE(source->playing()) << each.level;
        EXPECT_THAT(source->clip().name(), testing::StartsWith(each.tune)) << each.level;
    }
}
