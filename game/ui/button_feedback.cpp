// What every button and switch of the game answers to a click: its sound and a short vibration. Nothing has
// to be bound; Control::sound names the sound.
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "platform/ui/toggle.h"

namespace game {

namespace {

// A switch only vibrates when it goes on.
void answer(const platform::Control& control) {
    if (control.sound) engine::playSound(control.sound.name());
    const auto* toggle = control.object().get<platform::Toggle>();
    if (!toggle || !toggle->on()) engine::vibrateSoftly();
}

[[maybe_unused]] const bool answered = (platform::Control::used = &answer, true);

}  // namespace

}  // namespace game
