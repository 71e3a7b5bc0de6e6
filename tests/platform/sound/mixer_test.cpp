/*
 * Checks that voices keep game time whether or not a sound device is open, and that the device's
 * channels follow the voices. Most tests advance the game clock frame by frame and count how long
 * a voice plays. Those that look at the device open it first, and the fixture closes it after each
 * test because the mixer is shared.
 */
#include "platform/sound/mixer.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <thread>

#include "platform/base/clock.h"
#include "platform/storage/files.h"
#include "tests/platform/log_lines.h"

namespace platform {
namespace {

const Sound clip{"JewelSwapSound"};

class MixerTest : public testing::Test {
  protected:
    MixerTest() { Files::shared().setApplicationFolder(JEWELS_DATA); }
    ~MixerTest() { mixer().closeDevice(); }

    static void runFrames(int count) {
        for (int i = 0; i < count; i++) {
            // The clock goes first, so that the update sees the new frame's time.
            gameClock().advanceFrame();
            mixer().update();
        }
    }
    static int framesUntilSilent(const Voice& voice) {
        int frames = 0;
        // The limit of 10000 frames turns a voice that never ends into a failed comparison instead
        // of a hang.
        for (; voice.playing() && frames < 10000; frames++) runFrames(1);
        return frames;
    }
};

TEST_F(MixerTest, ClipPlaysForItsLengthInGameTimeWithAndWithoutDevice) {
    const int length = framesFor(mixer().length(clip));
    ASSERT_GT(length, 5);
    for (bool device : {false, true}) {
        // The first pass runs without a device, as openDevice is called only when device is true.
        ASSERT_TRUE(!device || mixer().openDevice());
        Voice voice;
        voice.setClip(clip);
        EXPECT_FALSE(voice.playing());
        voice.play();
        EXPECT_EQ(framesUntilSilent(voice), length);
        EXPECT_EQ(voice.clip(), clip);

        voice.play();
        runFrames(3);
        // Had the sound merely gone on, length - 3 frames would be left instead of length.
        voice.play();  // from the start again
        EXPECT_EQ(framesUntilSilent(voice), length);
    }
}

TEST_F(MixerTest, LengthReadFromTheFileIsWhatTheDeviceGets) {
    ASSERT_TRUE(mixer().openDevice());
    Mix_Chunk* chunk = Mix_LoadWAV(JEWELS_DATA "/sounds/JewelSwapSound.ogg");
    ASSERT_TRUE(chunk);
    // A stereo sample of 16 bits a side takes 4 bytes, so alen / 4 / 44100 is the length in
    // seconds.
    EXPECT_NEAR(mixer().length(clip), chunk->alen / 4 / 44100.0, 1e-4);
    Mix_FreeChunk(chunk);
}

TEST_F(MixerTest, LoopEndsWithThePassInWhichItIsSwitchedOff) {
    const int length = framesFor(mixer().length(clip));
    Voice voice;
    voice.setClip(clip);
    voice.setLoop(true);
    voice.play();
    // Ends 5 frames into the third pass. With a length of 20 that is frame 45, and 15 frames
    // remain once the loop is off.
    runFrames(2 * length + 5);
    EXPECT_TRUE(voice.playing());
    voice.setLoop(false);
    EXPECT_EQ(framesUntilSilent(voice), length - 5);
}

TEST_F(MixerTest, FadeEndsTheSoundAndKeepsTheVolume) {
    Voice voice;
    voice.setClip(clip);
    voice.setVolume(0.8f);
    voice.setLoop(true);
    voice.play();
    voice.fadeOut(0.5);
    // Half a second is 30 frames. The voice loops, so nothing but the fade can end it.
    EXPECT_EQ(framesUntilSilent(voice), 30);
    EXPECT_EQ(voice.volume(), 0.8f);
    voice.play();
    runFrames(100);
    EXPECT_TRUE(voice.playing());
}

TEST_F(MixerTest, MissingClipIsSilentAndSaidOnce) {
    LogLines log;
    Voice voice;
    voice.setClip(Sound("noSuchSound"));
    voice.play();
    voice.play();
    mixer().playOnce(Sound("noSuchSound"));
    EXPECT_FALSE(voice.playing());
    ASSERT_EQ(log.lines.size(), 1u);
    EXPECT_NE(log.lines[0].find("noSuchSound"), std::string::npos);
}

// What the device plays is decoded beside the game; voices that go away meanwhile must leave nothing behind.
TEST_F(MixerTest, DeviceFollowsTheVoices) {
    ASSERT_TRUE(mixer().openDevice());
    auto heard = [] { return Mix_Playing(-1); };
    auto waitFor = [&](int count) {
        // Allows about a second of real time for the decoding. The game clock stands still
        // meanwhile, so the voices don't run out.
        for (int i = 0; i < 500 && heard() != count; i++) {
            mixer().update();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return heard();
    };
    {
        Voice first, second, third;
        for (Voice* voice : {&first, &second, &third}) {
            voice->setClip(clip);
            voice->setLoop(true);
        }
        first.play();
        second.play();  // in the same frame: would only be louder
        EXPECT_EQ(waitFor(1), 1);
        runFrames(1);
        third.play();
        EXPECT_EQ(waitFor(2), 2);
        third.stop();
        EXPECT_EQ(waitFor(1), 1);
    }
    // The voices were destroyed while still looping, and their channels have to fall silent too.
    EXPECT_EQ(waitFor(0), 0);

    mixer().setEffectsVolume(0);
    for (const bool music : {true, false}) {
        Voice voice;
        voice.setClip(clip);
        voice.setLoop(true);
        voice.setMusic(music);
        voice.play();
        EXPECT_EQ(waitFor(1), 1);
        // A volume of -1 asks without setting. With the effects at 0 only the music may be heard.
        EXPECT_EQ(Mix_Volume(0, -1) > 0, music);
        voice.stop();
        EXPECT_EQ(waitFor(0), 0);
    }
    // The mixer outlives the test, so the volume is put back for the next one.
    mixer().setEffectsVolume(1);
}

}  // namespace
}  // namespace platform
