// How a collected thing gets to its target's place in the top bar: one row for each kind of target that
// doesn't go the usual way, which is a picture of it on a bow.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "platform/base/geometry.h"

namespace game {

struct CollectStyle {
    enum class Path : uint8_t {
        bow,
        burst,   // off the board at once, then slower
        dive,    // down first, as if it took a run
        beyond,  // past its place and back
        wave,
        line,
        atOnce  // nothing flies
    };

    std::string_view picture = "flyTargetEffect";  // key of what flies; none: the thing itself
    float pictureScale = 1;
    Path path = Path::bow;
    bool shadow = true;
    float wait = 0;            // seconds before it leaves
    std::string_view sound;    // as it begins to wait
    float time = 0;            // of the flight; 0: by the distance
    float haste = 1;           // a factor of the time by the distance
    platform::Vec2 swell;      // its size on the way and at the end; none at 0
    std::string_view trail;    // key of what follows it, and fades where it has arrived
    std::string_view arrival;  // the clip it plays when it is there
    float rest = 0;            // seconds it stays then
    bool destroyed = false;    // made for this flight alone; others go back to their pool
};

const CollectStyle& collectStyle(engine::GameEnum::TargetType type);

}  // namespace game
