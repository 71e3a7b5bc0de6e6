#include "game/settings/sound_switches.h"

#include "engine/core/game_audio.h"
#include "engine/core/stored_value.h"
#include "game/online/feature_values.h"
#include "game/player/ads.h"
#include "game/ui/reminders.h"
#include "game/ui/vibration.h"
#include "platform/base/clock.h"
#include "platform/services/device.h"
#include "platform/services/notifications.h"
#include "platform/sound/audio_source.h"
#include "platform/ui/toggle.h"

namespace game {

namespace {

engine::Stored<int> soundOn{"sound_on", 1}, musicOn{"music_on", 1};

struct Switch {
    bool (*isOn)();
    void (*set)(bool on);
    bool (*isOffered)() = nullptr;  // always, without one
};
// In the order of SettingSwitch::Setting.
constexpr Switch switches[] = {
    {[] { return soundOn == 1; },
     [](bool on) {
         soundOn = on;
         mixer().setEffectsVolume(on ? 1 : 0);
         if (engine::GameAudio::current) engine::GameAudio::current->followSwitch();
     }},
    {[] { return musicOn == 1; },
     [](bool on) {
         musicOn = on;
         if (BackgroundMusic::current) BackgroundMusic::current->follow();
         if (Ads::current) Ads::current->muteLikeTheGame();
     }},
    {&Vibration::isOn, &Vibration::setOn,
     [] { return Vibration::isOffered() && Device::shared().canVibrate(); }},
    {&Reminders::isOn, [](bool on) { Reminders::instance().setOn(on); },
     [] { return Reminders::isOffered() && Notifications::shared().reachThePlayer(); }},
};

}  // namespace

DESCRIBE(SettingSwitch) {
    c.field("setting", &SettingSwitch::setting,
            {{"sound", int64_t(Setting::sound)},
             {"music", int64_t(Setting::music)},
             {"vibration", int64_t(Setting::vibration)},
             {"notices", int64_t(Setting::notices)}});
}

void SettingSwitch::onStart() {
    const Switch& own = switches[size_t(setting)];
    if (own.isOffered && !own.isOffered()) return object().parent()->setActive(false);  // the whole line
    auto* toggle = object().get<Toggle>();
    toggle->setOn(own.isOn());
    toggle->changed.add(*this, own.set);
}

DESCRIBE(BackgroundMusic) { c.field("clips", &BackgroundMusic::clips); }

void BackgroundMusic::onCreate() {
    current = this;
    AudioSource& source = *object().get<AudioSource>();
    source.setMusic(true);
    volume_ = source.volume();
    if (!clips.empty()) {
        static auto turn =
            size_t(gameClock().utc().second());  // also another one after each start of the program
        source.setClip(clips[turn++ % clips.size()]);
        source.play();
    }
    mixer().setEffectsVolume(soundOn == 1 ? 1 : 0);  // as the player left it
    follow();
}

void BackgroundMusic::follow() { object().get<AudioSource>()->setVolume(musicOn == 1 ? volume_ : 0); }

}  // namespace game
