// The player's switches for sound, music, vibration and notices, and what follows them.
#pragma once

#include <vector>

#include "platform/scene/component.h"
#include "platform/sound/mixer.h"

namespace game {

// Beside a Toggle, wherever a window has one:
//
//   <use template="parts/switch"><SettingSwitch setting="music"/></use>
class SettingSwitch : public Component {
    COMPONENT(SettingSwitch, Component)
  public:
    enum class Setting { sound, music, vibration, notices };
    Setting setting{};

    void onStart() override;
};

// Beside the AudioSource of a scene's music: it is silent while the player wants none. With `clips`, which
// are one tune that begins elsewhere, each scene plays the next of them.
class BackgroundMusic : public Component {
    COMPONENT(BackgroundMusic, Component)
  public:
    static inline Ref<BackgroundMusic> current;
    std::vector<Sound> clips;

    void onCreate() override;
    void follow();  // the player's switch

  private:
    float volume_ = 1;
};

}  // namespace game
