#include "game/ui/button_feedback.h"

#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "platform/ui/toggle.h"

namespace game {

namespace {

// A switch only vibrates when it goes on.
void answer(const platform::Control& control) {
    if (control.sound) engine::playSound(control.sound.name());
    const auto* toggle = control.object().get<platform::Toggle>();
    if (!toggle || !toggle->on()) ButtonFeedback::vibrate();
}

[[maybe_unused]] const bool answered = (platform::Control::used = &answer, true);

}  // namespace

void ButtonFeedback::vibrate() { engine::EventSystem::instance().send("EVENT_TRIGGER_PHONE_VIBRATE", 1); }

}  // namespace game
