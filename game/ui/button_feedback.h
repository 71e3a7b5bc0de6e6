// What every button and switch of the game answers to a click: its sound and a short vibration. Nothing has
// to be bound; Control::sound names the sound.
#pragma once

namespace game::ButtonFeedback {

// The vibration alone.
void vibrate();

}  // namespace game::ButtonFeedback
