#include "game/online/player_account.h"

#include "game/online/server_client.h"
namespace game {

void PlayerInfo::set(int icon, int frame, const std::string& name) {
    if (!name.empty() && name != nickName.get()) nickName = name;
    if (icon != -1) headIconID = icon;
    if (frame != -1) headFrameID = frame;
}

void PlayerAccount::changeProfile(int icon, int frame, const std::string& name) {
    playerInfo.set(icon, frame, name);
    ServerClient::instance().sendPlayerInfo();
    profileChanged.send();
}

}  // namespace game
