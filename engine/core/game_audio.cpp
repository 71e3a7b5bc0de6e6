#include "engine/core/game_audio.h"

#include <algorithm>
#include <cmath>

#include "platform/base/clock.h"
#include "platform/storage/settings.h"

namespace engine {

namespace {

constexpr int copiesAtOnce = 3;
constexpr float nextCopy = 0.7f;     // of the volume before: three small blasts don't drown a large one
constexpr double landingsApart = 1;  // seconds
constexpr double fadeTime = 0.5;
constexpr double smallSound = 1;  // seconds: steps, hits, clicks. Fanfares and praise last longer

bool isSmall(Sound clip) { return mixer().length(clip) <= smallSound; }

}  // namespace

DESCRIBE(GameAudio) {}

void GameAudio::onCreate() {
    current = this;
    followSwitch();
}

void GameAudio::play(Sound clip, SoundWay way) {
    if (!soundOn_ || mixer().length(clip) <= 0) return;
    const auto plays = [clip](const Voice& voice) { return voice.clip() == clip && voice.playing(); };
    if (way == SoundWay::solo && std::ranges::any_of(voices_, plays)) return;
    const bool repeat = way == SoundWay::repeat;
    const auto copies = repeat ? std::ranges::count_if(voices_, plays) : 0;
    if (copies >= copiesAtOnce) return;

    auto voice = voices_.end();
    if (!repeat) voice = std::ranges::find(voices_, clip, &Voice::clip);
    if (voice == voices_.end())
        voice = std::ranges::find_if(voices_, [](const Voice& v) { return !v.playing(); });
    if (voice == voices_.end() && !isSmall(clip)) voice = oldestSmall();
    if (voice == voices_.end()) return;
    voice->setClip(clip);
    voice->setLoop(way == SoundWay::loop);
    voice->setVolume(std::pow(nextCopy, float(copies)));
    voice->play();
}

GameAudio::Voices::iterator GameAudio::oldestSmall() {
    auto oldest = voices_.end();
    for (auto voice = voices_.begin(); voice != voices_.end(); ++voice)
        if (isSmall(voice->clip()) && (oldest == voices_.end() || voice->start() < oldest->start()))
            oldest = voice;
    return oldest;
}

void GameAudio::fadeOut(Sound clip) {
    const auto plays = [clip](const Voice& voice) { return voice.clip() == clip && voice.playing(); };
    const auto voice = std::ranges::find_if(voices_, plays);
    if (voice != voices_.end()) voice->fadeOut(fadeTime);
}

void GameAudio::playLanding() {
    const double now = gameClock().now();
    if (!soundOn_ || !reached(now - lastLanding_, landingsApart)) return;
    landing_.setClip(Sound("jewelLandSound"));
    landing_.play();
    lastLanding_ = now;
}

int GameAudio::playingCount() const {
    return int(std::ranges::count_if(voices_, &Voice::playing)) + landing_.playing();
}

void GameAudio::followSwitch() {
    soundOn_ = Settings::shared().getInt("sound_on", 1) == 1;
    if (soundOn_) return;
    for (Voice& voice : voices_) voice.stop();
    landing_.stop();
}

void playSound(std::string_view key, SoundWay way) {
    if (soundWasAsked) soundWasAsked(key);
    if (GameAudio* audio = GameAudio::current.get()) audio->play(Sound(key), way);
}

void stopSound(std::string_view key) {
    if (GameAudio* audio = GameAudio::current.get()) audio->fadeOut(Sound(key));
}

void playLanding() {
    if (GameAudio* audio = GameAudio::current.get()) audio->playLanding();
}

}  // namespace engine
