// Plays the sound effects that anybody asks for with playSound (engine/core/play_sound.h). Sixteen voices
// share the work; how often one sound may be heard at once is up to the event's kind. Each scene that wants
// to be heard has one GameAudio. Music is not played here.
#pragma once

#include <array>
#include <string_view>

#include "engine/core/event_system.h"
#include "platform/sound/mixer.h"

namespace engine {

class SoundVoices {
  public:
    bool soundOn = false;  // the player's switch

    // By default a sound that plays begins again. `repeat` lets up to three play together; `solo` leaves the
    // one that plays alone.
    void play(Sound clip, bool repeat, bool solo, bool loop);
    void fadeOut(Sound clip);  // fades it out
    void playLandingSound();   // at most once a second

    void updateSoundOn();
    int playingCount() const;

  private:
    std::array<Voice, 16> voices_;
    Voice bounceSound_;
    double lastLandingSound_ = -1;  // when a landing was last heard
};

class GameAudio : public Component {
    COMPONENT(GameAudio, Component)
  public:
    static inline Ref<GameAudio> instance;
    SoundVoices voices;

    void playAudio(std::string_view audioKey, bool repeat, bool solo, bool loop) {
        voices.play(Sound(audioKey), repeat, solo, loop);
    }

    void onCreate() override;
    void onDestroy() override;

  private:
    enum class Way { again, repeat, solo, loop };
    template <Way way>
    void play(const Payload& payload);  // of a key or a clip
    void stop(const Payload& payload);
    void playLanding(const Payload&) { voices.playLandingSound(); }
    void updateSoundOn(const Payload&) { voices.updateSoundOn(); }
    static Sound soundOf(const Value& value);

    static const EventTable<GameAudio> events;
};

}  // namespace engine
