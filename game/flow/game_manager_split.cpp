#include "game/flow/game_manager_split.h"

#include "engine/level/display_size.h"
#include "engine/level/game_manager.h"
#include "game/flow/level_handle.h"
#include "platform/drawing/screen.h"

namespace game {

using namespace engine;

DESCRIBE(GameManagerSplit) {}

const EventTable<GameManagerSplit> GameManagerSplit::events = {
    {"EVENT_GAMEMANAGER_STARTGAME", &GameManagerSplit::startLevel},
    {"UPDATE_MULDISPLAY_INDEX",
     [](GameManagerSplit&, const Payload& p) {
         GameManager& controller = *GameManager::current;
         LevelHandle::UpdateInView(*controller.level, p[0].asInt(), p[1].asInt());
         if (p[2].asBool()) controller.ProcessBestMatch();
     }},
};

void GameManagerSplit::onCreate() {
    current = this;
    events.registerFor(*this);
}

void GameManagerSplit::startLevel(const Payload&) {
    GameManager::current->OnHitEvent = LevelHandle::OnHit;
    // A banner takes more of a slim screen.
    const Vec2 screen = Screen::shared().size();
    const float banner = CAMERA_Y_OFFSET_BANNER * (1 + screen.y / screen.x - 1.78f);
    fitCamera(KwMapData::Instance().isShowBannerInLevel ? banner : 0);
}

void GameManagerSplit::fitCamera(float offset) const {
    const Level& level = *GameManager::current->level;
    DisplaySize* display = GameManager::current->displaySize();
    if (!display) return;
    if (level.mulDisplay.curIndex == -1)
        return display->ChangeCameraSize(level.levConfig->visibleBox, offset, false);
    display->ChangeCameraSizeMulDisplay(level.mulDisplay.GetCurDisplayBottom(),
                                        level.mulDisplay.GetCurDisplayTop(), level.Columns, offset, true,
                                        false);
}

}  // namespace game
