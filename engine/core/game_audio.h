// Plays the sound effects that anybody asks for with playSound (engine/core/play_sound.h). Sixteen voices
// share the work; when all are busy, a small sound isn't heard, and what matters takes the place of one. Each
// scene that wants to be heard has one GameAudio, and they end with it. Music is not played here.
#pragma once

#include <array>

#include "engine/core/play_sound.h"
#include "engine/core/singleton.h"
#include "platform/scene/component.h"
#include "platform/sound/mixer.h"

namespace engine {

class GameAudio : public Component {
    COMPONENT(GameAudio, Component)
  public:
    static inline Ref<GameAudio> current;

    void play(Sound clip, SoundWay way);
    void fadeOut(Sound clip);
    void playLanding();
    void followSwitch();  // the player's
    int playingCount() const;

    void onCreate() override;

  private:
    using Voices = std::array<Voice, 16>;
    Voices::iterator oldestSmall();

    bool soundOn_ = false;
    Voices voices_;
    Voice landing_;
    double lastLanding_ = -1;  // when one was last heard
};

}  // namespace engine
