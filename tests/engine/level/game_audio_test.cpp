#include "engine/level/game_audio.h"

#include "platform/storage/settings.h"
#include "tests/platform/world_fixture.h"

using namespace platform;
using namespace engine;

class GameAudioTest : public WorldTest {
  protected:
    GameAudioTest() {
        Settings::shared().setInt("sound_on", 1);
        audio = &createObject("Audio").add<GameAudio>();
    }
    ~GameAudioTest() override {
        World::shared().clear();
        EventSystem::instance().clear();
        Settings::shared().clear();
    }
    template <class... Values>
    void push(EventId id, Values... values) {
        EventSystem::instance().sendNow(id, values...);
    }
    int playing() const { return audio->voices.playingCount(); }

    GameAudio* audio;
};

TEST_F(GameAudioTest, HowOftenASoundIsHeardAtOnce) {
    const std::string_view sound = "SilverExplodeSound";
    for (int i = 0; i < 2; ++i) push("EVENT_AUDIO_PLAY_BY_KEY", sound);
    EXPECT_EQ(playing(), 1);  // it began again
    for (int i = 0; i < 4; ++i) push("EVENT_AUDIO_PLAY_BY_KEY_REPEAT", sound);
    EXPECT_EQ(playing(), 3);
    push("EVENT_AUDIO_PLAY_BY_KEY_SOLO", sound);
    EXPECT_EQ(playing(), 3);
    for (int i = 0; i < 20; ++i) push("EVENT_AUDIO_JEWEL_LAND", i, 0);
    EXPECT_EQ(playing(), 4);
}

TEST_F(GameAudioTest, ASoundThatStartsAgainWhileItFadesIsHeardInFull) {
    push("EVENT_AUDIO_PLAY_BY_KEY_LOOP", "ItemLightingLoopSound");
    push("EVENT_AUDIO_PLAY_BY_KEY_STOP", "ItemLightingLoopSound");
    runSeconds(0.3);
    push("EVENT_AUDIO_PLAY_BY_KEY_LOOP", "ItemLightingLoopSound");
    runSeconds(2);
    EXPECT_EQ(playing(), 1);
    push("EVENT_AUDIO_PLAY_BY_KEY_STOP", "ItemLightingLoopSound");
    runSeconds(0.6);
    EXPECT_EQ(playing(), 0);
}

TEST_F(GameAudioTest, TheSwitchActsAtOnce) {
    push("EVENT_AUDIO_PLAY_BY_KEY_LOOP", "ItemLightingLoopSound");
    Settings::shared().setInt("sound_on", 0);
    push("EVENT_AUDIO_UPDATE_SOUND");
    push("EVENT_AUDIO_PLAY_BY_KEY", "SilverExplodeSound");
    EXPECT_EQ(playing(), 0);
}
