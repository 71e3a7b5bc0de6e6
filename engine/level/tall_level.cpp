#include "engine/level/tall_level.h"

#include "engine/core/engine_config.h"
#include "engine/level/board_camera.h"
#include "engine/level/parts/screens.h"
#include "engine/level/tell_level.h"

namespace engine {

void TallLevel::init(std::vector<TallLevelScreen> screens) {
    tallLevelScreens_ = std::move(screens);
    showScreen(0, false);
}

void TallLevel::showScreen(int index, bool match) {
    if (!exists(index)) return;
    screenIndex = index;
    screen = tallLevelScreens_[index];
    tellLevelLater(&LevelScreens::showRows, screen.bottom, screen.top, match);
}

bool TallLevel::moveTo(int index, BoardCamera& display, WhenMoved callback, float yOffset) {
    if (!exists(index) || !display.uiCamera) {
        callback(false);
        return false;
    }
    const float height = display.cameraHeightOver(tallLevelScreens_[index].bottom) + yOffset;
    const float seconds = Engine::instance().engineConfig.get("mulDisplayMoveTime");
    move_ = moveYTo(display.uiCamera->object(), height, seconds).then([this, index, callback] {
        showScreen(index, true);
        callback(true);
    });
    return true;
}

bool TallLevel::moveToFirst(BoardCamera& display, WhenMoved callback, float yOffset) {
    return moveTo(int(tallLevelScreens_.size()) - 1, display, std::move(callback), yOffset);
}

bool TallLevel::moveToNext(BoardCamera& display, WhenMoved callback, float yOffset) {
    return moveTo(screenIndex - 1, display, std::move(callback), yOffset);
}

}  // namespace engine
