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

int TallLevel::mostRows() const {
    int rows = 0;
    for (const TallLevelScreen& each : tallLevelScreens_) rows = std::max(rows, each.top - each.bottom + 1);
    return rows;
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
    const TallLevelScreen& next = tallLevelScreens_[index];
    const Vec3 from = display.uiCamera->object().position();
    const Vec3 to{from.x, display.cameraHeightOver(next.bottom) + yOffset, from.z};
    const Vec2 edges{float(screen.bottom) - 0.5f, float(screen.top) + 0.5f};
    const Vec2 way = Vec2{float(next.bottom) - 0.5f, float(next.top) + 0.5f} - edges;
    const auto atStart = [](const BoardCamera&) { return 0.0f; };
    const auto go = [=](const BoardCamera& camera, float share) {
        camera.uiCamera->object().setPosition(from + (to - from) * share);
        const Vec2 seen = edges + way * share;
        tellLevel(&LevelScreens::showBetween, seen.x, seen.y);
    };
    const float seconds = Engine::instance().engineConfig.get("mulDisplayMoveTime");
    move_ = change(display, atStart, go, 1.0f, seconds).then([this, index, callback] {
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
