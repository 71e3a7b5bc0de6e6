#include "engine/core/game_audio.h"

#include "platform/storage/settings.h"
#include "tests/platform/world_fixture.h"

using namespace engine;

class GameAudioTest : public WorldTest {
  protected:
    GameAudioTest() {
        Settings::shared().setInt("sound_on", 1);
        audio = &createObject("Audio").add<GameAudio>();
    }
    ~GameAudioTest() override {
        World::shared().clear();
        Settings::shared().clear();
    }
    int playing() const { return audio->playingCount(); }

    GameAudio* audio;
};

TEST_F(GameAudioTest, HowOftenASoundIsHeardAtOnce) {
    const std::string_view sound = "SilverExplodeSound";
    for (int i = 0; i < 2; ++i) playSound(sound);
    EXPECT_EQ(playing(), 1);  // it began again
    for (int i = 0; i < 4; ++i) playSound(sound, SoundWay::repeat);
    EXPECT_EQ(playing(), 3);
    playSound(sound, SoundWay::solo);
    EXPECT_EQ(playing(), 3);
    for (int i = 0; i < 20; ++i) playLanding();
    EXPECT_EQ(playing(), 4);
}

TEST_F(GameAudioTest, AFanfareIsHeardAmongManySmallSounds) {
    const auto plays = [](std::string_view key) {
        return std::ranges::any_of(mixer().voices(),
                                   [&](const Voice* v) { return v->clip() == Sound(key) && v->playing(); });
    };
    constexpr std::string_view small[] = {"JewelSwapSound", "jewelLandSound",     "CrateCaseSound",
                                          "EyeHitSound",    "SilverExplodeSound", "ShellHitSound"};
    for (const std::string_view sound : small) {
        for (int i = 0; i < 3; ++i) playSound(sound, SoundWay::repeat);
        runFrames();
    }
    EXPECT_EQ(playing(), 16);
    playSound("LevelWonMusic");
    EXPECT_EQ(playing(), 16);
    EXPECT_TRUE(plays("LevelWonMusic"));
    playSound("BossInjuredSound");
    EXPECT_FALSE(plays("BossInjuredSound"));
}

TEST_F(GameAudioTest, ASoundThatStartsAgainWhileItFadesIsHeardInFull) {
    constexpr std::string_view sound = "ItemLightingLoopSound";
    playSound(sound, SoundWay::loop);
    stopSound(sound);
    runSeconds(0.3);
    playSound(sound, SoundWay::loop);
    runSeconds(2);
    EXPECT_EQ(playing(), 1);
    stopSound(sound);
    runSeconds(0.6);
    EXPECT_EQ(playing(), 0);
}

TEST_F(GameAudioTest, TheSwitchActsAtOnce) {
    playSound("ItemLightingLoopSound", SoundWay::loop);
    Settings::shared().setInt("sound_on", 0);
    audio->followSwitch();
    playSound("SilverExplodeSound");
    EXPECT_EQ(playing(), 0);
}
