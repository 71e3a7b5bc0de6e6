#include "platform/sound/audio_source.h"

#include "platform/scene/object.h"

namespace platform {

DESCRIBE(AudioSource) {
    c.property("clip", &AudioSource::clip, &AudioSource::setClip);
    c.property("loop", &AudioSource::loop, &AudioSource::setLoop);
    c.property("volume", &AudioSource::volume, &AudioSource::setVolume);
    c.field("playWhenSwitchedOn", &AudioSource::playWhenSwitchedOn);
    c.operation("Play", &AudioSource::play);
    c.operation("Stop", &AudioSource::stop);
}

void AudioSource::play() {
    if (enabled() && object().activeInTree()) voice_.play();
}

void AudioSource::onEnable() {
    if (playWhenSwitchedOn) play();
}

}  // namespace platform
