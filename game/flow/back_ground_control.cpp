#include "game/flow/back_ground_control.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "platform/drawing/canvas.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(BackGroundControl) { c.field("backGrounds", &BackGroundControl::backGrounds_); }

void BackGroundControl::onCreate() {
    constexpr size_t ofLoopLevels = 3;
    const size_t form = engine::VavaraZodadaData::Instance().isLoopLevel()
                            ? ofLoopLevels
                            : size_t(ConfigManager::Instance().backgroundConfMan.GetBackgroundIndex(
                                  engine::KwGameData::CurrentLevel));
    if (form > backGrounds_.size()) return;
    for (size_t i = 0; i < backGrounds_.size(); ++i) backGrounds_[i]->setActive(i + 1 == form);
}

void BackGroundControl::onUpdate() {
    const Canvas* canvas = Canvas::rootOf(object());
    if (!canvas || canvas->size().x == std::exchange(width_, canvas->size().x)) return;
    const float scale = std::max(1.0f, width_ / object().rect()->width());
    object().setLocalScale({scale, scale});
}

}  // namespace game
