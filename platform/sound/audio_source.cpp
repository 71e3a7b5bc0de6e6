#include "platform/sound/audio_source.h"

#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/scene/object.h"
#include "platform/storage/files.h"

namespace platform {

DESCRIBE(AudioSource) {
    c.property("clip", &AudioSource::clip, &AudioSource::setClip);
    c.property("loop", &AudioSource::loop, &AudioSource::setLoop);
    c.property("volume", &AudioSource::volume, &AudioSource::setVolume);
    c.field("playWhenSwitchedOn", &AudioSource::playWhenSwitchedOn);
    c.operation("Play", &AudioSource::play);
    c.operation("Stop", &AudioSource::stop);
    c.operation("SetVolume", &AudioSource::setVolume);
}

static const ContentCheck sounds(AssetKind::sound, "sound", [](std::string_view name) {
    return Files::shared().hasApplicationFile(concat("sounds/", name, ".ogg"));
});

void AudioSource::play() {
    if (enabled() && object().activeInTree()) voice_.play();
}

void AudioSource::onEnable() {
    if (playWhenSwitchedOn) play();
}

}  // namespace platform
