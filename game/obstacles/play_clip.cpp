#include "game/obstacles/play_clip.h"

#include "platform/motion/clip_player.h"

namespace game {

bool playClip(const platform::Object& object, std::string_view name) {
    auto* player = object.getInChildren<platform::ClipPlayer>();
    if (!player || !player->has(name)) return false;
    player->play(name);
    return true;
}

}  // namespace game
