#include "game/online/kw_account.h"

namespace game {

void Kw_PlayerInfo::Set(int icon, int frame, const std::string& name) {
    if (!name.empty() && name != nickName.get()) nickName = name;
    if (icon != -1) headIconID = icon;
    if (frame != -1) headFrameID = frame;
}

}  // namespace game
