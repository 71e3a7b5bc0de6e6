// Plays a clip and calls back once its time is over, whatever becomes of the object that plays it.
#pragma once

#include <functional>
#include <string_view>

#include "platform/motion/clip_player.h"

namespace engine::AnimPlay {

// Without a player at once, without such a clip with the next frame.
void PlayAnim(platform::ClipPlayer* anim, std::string_view name, std::function<void()> callBack);

}  // namespace engine::AnimPlay
