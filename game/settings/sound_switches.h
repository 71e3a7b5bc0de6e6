// The player's switches for sound, music, vibration and notices, and what follows them.
#pragma once

#include <vector>

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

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
    std::vector<Sound> clips;

    void onCreate() override;
    void onDestroy() override;

  private:
    static const engine::EventTable<BackgroundMusic> events;
    void follow();
    float volume_ = 1;
};

}  // namespace game
