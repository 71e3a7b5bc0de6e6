#include "game/ui/level_picture.h"

#include <algorithm>

namespace game {

using platform::Picture;

Picture levelPicture(MapLevelStatus status, engine::GameEnum::LevelDifficulty difficulty) {
    static const Picture faces[3][3] = {
        {Picture("levelLocked_easy"), Picture("levelLocked_hard"), Picture("levelLocked_extreme")},
        {Picture("levelCurrent_easy"), Picture("levelCurrent_hard"), Picture("levelCurrent_extreme")},
        {Picture("levelOpened_easy"), Picture("levelOpened_hard"), Picture("levelOpened_extreme")},
    };
    return faces[int(status)][std::clamp(int(difficulty), 0, 2)];
}

}  // namespace game
