/*
 * Turns audio events into calls on a fixed set of voices. Each event's payload starts with a clip
 * or its key, and the kind of event decides whether the sound restarts, overlaps, waits for its
 * own end or loops. Landings have a voice to themselves, so they don't take one from the others.
 * Nothing is heard until updateSoundOn has read the player's setting.
 */
#include "engine/level/game_audio.h"

#include <algorithm>
#include <cmath>

#include "platform/base/clock.h"
#include "platform/storage/settings.h"

namespace engine {

namespace {

constexpr int copiesAtOnce = 3;
constexpr float nextCopy = 0.7f;    // of the volume before: three small blasts don't drown a large one
constexpr double timeinterval = 1;  // seconds between two landings
constexpr double fadeTime = 0.5;

}  // namespace

void SoundVoices::play(Sound clip, bool repeat, bool solo, bool loop) {
    if (!soundOn || mixer().length(clip) <= 0) return;
    const auto plays = [clip](const Voice& voice) { return voice.clip() == clip && voice.playing(); };
    if (solo && std::ranges::any_of(voices_, plays)) return;
    const auto copies = repeat ? std::ranges::count_if(voices_, plays) : 0;
    if (copies >= copiesAtOnce) return;

    auto voice = voices_.end();
    // A voice that already holds the clip is used again, even in the middle of it, which is what
    // makes the sound begin anew.
    if (!repeat) voice = std::ranges::find(voices_, clip, &Voice::clip);
    if (voice == voices_.end())
        voice = std::ranges::find_if(voices_, [](const Voice& v) { return !v.playing(); });
    // With all voices busy the new sound is dropped; none that plays is cut off.
    if (voice == voices_.end()) return;
    voice->setClip(clip);
    // Set each time, since the voice may have looped its last clip.
    voice->setLoop(loop);
    // Full volume for the first, then 0.7 and 0.49; a fourth was turned away above.
    voice->setVolume(std::pow(nextCopy, float(copies)));
    voice->play();
}

void SoundVoices::fadeOut(Sound clip) {
    const auto plays = [clip](const Voice& voice) { return voice.clip() == clip && voice.playing(); };
    // One call fades one voice, the first that plays the clip.
    const auto voice = std::ranges::find_if(voices_, plays);
    if (voice != voices_.end()) voice->fadeOut(fadeTime);
}

void SoundVoices::playLandingSound() {
    const double now = gameClock().now();
    // The last time starts at -1, so a landing at time 0 is heard. Only landings that are played
    // move it on, so a steady rain of them still sounds once a second.
    if (!soundOn || !reached(now - lastLandingSound_, timeinterval)) return;
    bounceSound_.setClip(Sound("jewelLandSound"));
    bounceSound_.play();
    lastLandingSound_ = now;
}

int SoundVoices::playingCount() const {
    return int(std::ranges::count_if(voices_, &Voice::playing)) + bounceSound_.playing();
}

void SoundVoices::updateSoundOn() {
    // A player who has never chosen has sound. Switching it off silences at once what still plays.
    soundOn = Settings::shared().getInt("sound_on", 1) == 1;
    if (soundOn) return;
    for (Voice& voice : voices_) voice.stop();
    bounceSound_.stop();
}

DESCRIBE(GameAudio) {}

const EventTable<GameAudio> GameAudio::events = {
    {"EVENT_AUDIO_UPDATE_SOUND", &GameAudio::updateSoundOn},
    {"EVENT_AUDIO_JEWEL_LAND", &GameAudio::playLanding},
    {"EVENT_AUDIO_PLAY_BY_KEY", &GameAudio::play<Way::again>},
    {"EVENT_AUDIO_PLAY_BY_KEY_REPEAT", &GameAudio::play<Way::repeat>},
    {"EVENT_AUDIO_PLAY_BY_KEY_SOLO", &GameAudio::play<Way::solo>},
    {"EVENT_AUDIO_PLAY_BY_KEY_LOOP", &GameAudio::play<Way::loop>},
    {"EVENT_AUDIO_PLAY_BY_KEY_STOP", &GameAudio::stop},
};

void GameAudio::onCreate() {
    instance = this;
    // Before the events are registered, so that the first one finds the switch already read.
    voices.updateSoundOn();
    events.registerFor(*this);
}

// Keeps events from reaching a component that is gone.
void GameAudio::onDestroy() { events.unregisterFor(*this); }

// The way is a template argument because the table needs handlers that take a payload alone. For
// `again` all three flags are false.
template <GameAudio::Way way>
void GameAudio::play(const Payload& payload) {
    voices.play(soundOf(payload[0]), way == Way::repeat, way == Way::solo, way == Way::loop);
}

void GameAudio::stop(const Payload& payload) { voices.fadeOut(soundOf(payload[0])); }

Sound GameAudio::soundOf(const Value& value) {
    return value.kind() == Value::Kind::asset ? value.asAsset().as<AssetKind::sound>()
                                              : Sound(value.asText());
}

}  // namespace engine
