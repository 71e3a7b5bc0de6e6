#include "game/flow/back_ground_control.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "platform/drawing/canvas.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(BackGroundControl) {
    c.field("image", &BackGroundControl::image_).field("ofLoopLevels", &BackGroundControl::ofLoopLevels_);
}

void BackGroundControl::onCreate() {
    constexpr int gateOfTower = 9401;  // some rooms behind it are levels of the map
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    const ConfigManager& config = ConfigManager::Instance();
    const int level = player.isTowerLevel() ? gateOfTower : engine::KwGameData::CurrentLevel;
    const engine::LevelPropertyInfo* info = config.levelPropertyConfMan.GetInfo(level);
    const bool hard = info && info->difficulty != engine::GameEnum::levelDifficulty::easy;
    const Picture picture = player.isLoopLevel()
                                ? ofLoopLevels_
                                : config.backdropConfMan.GetPicture(level, hard);
    if (picture) image_->picture = picture;
}

void BackGroundControl::onUpdate() {
    const Canvas* canvas = Canvas::rootOf(object());
    if (!canvas || canvas->size().x == std::exchange(width_, canvas->size().x)) return;
    const float scale = std::max(1.0f, width_ / object().rect()->width());
    object().setLocalScale({scale, scale});
}

}  // namespace game
