// A sound on a scene object: music, or one of the sources that an audio player hands out. It is silent while
// it is switched off, and a tween may change its volume.
#pragma once

#include "platform/scene/component.h"
#include "platform/sound/mixer.h"

namespace platform {

class AudioSource : public Component {
    COMPONENT(AudioSource, Component)
  public:
    Sound clip() const { return voice_.clip(); }
    void setClip(Sound clip) { voice_.setClip(clip); }
    bool loop() const { return voice_.loop(); }
    void setLoop(bool loop) { voice_.setLoop(loop); }
    float volume() const { return voice_.volume(); }
    void setVolume(float volume) { voice_.setVolume(volume); }
    void setMusic(bool music) { voice_.setMusic(music); }

    void play();  // from the start, also when it plays
    void stop() { voice_.stop(); }
    void fadeOut(double seconds) { voice_.fadeOut(seconds); }
    bool playing() const { return voice_.playing(); }

    void onEnable() override;
    void onDisable() override { stop(); }

    bool playWhenSwitchedOn = false;

  private:
    Voice voice_;
};

}  // namespace platform
