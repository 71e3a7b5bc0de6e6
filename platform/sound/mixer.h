// The one mixer for music and effects. Code plays a clip through a Voice, which belongs to whoever plays, or
// with playOnce(). What "is playing" depends on game time and the clip's length alone, so that rules which
// ask for it run the same with and without a sound device; the device only follows, once a frame.
#pragma once

#include <cstdint>
#include <future>
#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/assets/asset.h"

struct Mix_Chunk;

namespace platform {

class Mixer;

// One source of sound: a clip that can be played again and again. It keeps its clip after the end.
class Voice {
  public:
    Voice() = default;
    Voice(const Voice&) = delete;
    ~Voice();

    Sound clip() const { return clip_; }
    void setClip(Sound clip);  // stops what plays, when it is another clip
    bool loop() const { return loop_; }
    void setLoop(bool loop);  // switched off while playing: plays to the clip's end
    float volume() const { return volume_; }
    void setVolume(float volume) { volume_ = volume; }
    bool music() const { return music_; }
    void setMusic(bool music) { music_ = music; }  // effects can be silent without it

    void play();  // from the start, also when it plays
    void stop();
    void fadeOut(double seconds);  // stops at the end; the volume stays as it was set
    bool playing() const;
    int64_t start() const { return start_; }  // in ticks of game time

  private:
    friend class Mixer;
    static constexpr int64_t never = INT64_MAX;

    Sound clip_;
    bool loop_ = false;
    float volume_ = 1;
    bool music_ = false;

    // In ticks of game time; what lies between them is heard.
    int64_t start_ = 0;
    int64_t end_ = 0;
    int64_t fadeStart_ = never;

    bool known_ = false;  // the mixer follows it
    bool begun_ = false;  // it was handed to the device since play()
    int channel_ = -1;
};

class Mixer {
  public:
    static Mixer& shared();

    // Without a device everything goes on silently; false, with a log line, when there is none.
    bool openDevice();
    void closeDevice();

    void playOnce(Sound clip, float volume = 1);

    // Over all voices, music too.
    float masterVolume() const { return masterVolume_; }
    void setMasterVolume(float volume) { masterVolume_ = volume; }
    // Over all that is no music.
    void setEffectsVolume(float volume) { effectsVolume_ = volume; }

    // While game time stands still.
    void setPaused(bool paused);

    // In seconds; 0 for a clip that is missing, which the log says once.
    double length(Sound clip);

    // What plays now, or has just ended; and how loud one is, of MIX_MAX_VOLUME.
    const std::vector<Voice*>& voices() const { return voices_; }
    int volumeOf(const Voice& voice) const;

    // Lets the device follow the voices, at the end of each frame.
    void update();

  private:
    friend class Voice;
    struct Clip {
        std::string bytes;  // the file, until it is decoded
        double length = 0;
        std::string failure;               // why it can't be decoded
        std::future<Mix_Chunk*> decoding;  // ends before what it writes to
        Mix_Chunk* decoded = nullptr;
    };

    Clip& find(Sound clip);
    Mix_Chunk* decoded(Sound sound);
    void follow(Voice& voice);
    void begin(Voice& voice);
    void silence(Voice& voice);
    void forgetTunes();

    std::unordered_map<uint32_t, Clip> clips_;
    std::vector<Voice*> voices_;
    std::vector<Voice*> owners_;  // of each channel of the device; empty without one
    std::list<Voice> once_;
    float masterVolume_ = 1, effectsVolume_ = 1;
};

inline Mixer& mixer() { return Mixer::shared(); }

}  // namespace platform
