#include "game/player/level_look.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/target_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "platform/drawing/image.h"

namespace game {

DESCRIBE(LevelLook) { c.field("pictures", &LevelLook::pictures_); }

void LevelLook::onEnable() {
    if (Image* image = object().get<Image>()) image->picture = Picture(pictures_ + std::string(levelLook()));
}

bool isGoldLevel() { return engine::KwMapData::Instance().IsLevelType(engine::GameEnum::TargetType::Gold); }

std::string_view levelLook() {
    if (engine::VavaraZodadaData::Instance().isLoopLevel()) return "loop";
    if (isGoldLevel()) return "gold";
    static constexpr std::string_view looks[] = {"easy", "hard", "extreme"};
    const auto* row =
        ConfigManager::Instance().levelPropertyConfMan.GetInfo(engine::KwGameData::CurrentLevel);
    const size_t difficulty = row ? size_t(row->difficulty) : 0;
    return looks[difficulty < std::size(looks) ? difficulty : 0];
}

}  // namespace game
