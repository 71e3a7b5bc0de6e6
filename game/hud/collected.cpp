#include "game/hud/collected.h"

#include "engine/board/live_level.h"
#include "engine/core/enum_facts.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/tally.h"
#include "engine/pieces/jewel.h"
#include "game/hud/header.h"
#include "game/player/mini_game.h"

namespace game {

// A power-up doesn't count for its colour. Pieces that came too late stay where they are.
static bool countsFor(const engine::LevelTarget& target, const Object& item) {
    const auto* piece = item.get<engine::Jewel>();
    return target.current > 0 && !(piece && piece->powerUp() != engine::GameEnum::PowerUpType::none);
}

bool collect(Object& item, const Collected& collected) {
    const auto type = engine::EnumFacts::targetByName(collected.target);
    const engine::LevelTarget* target = engine::liveLevel().run.targetOf(type);
    engine::LevelController* level = engine::LevelController::current.get();
    Header* header = Header::current.get();
    if (!target || !level || !header) return false;
    if (MiniGame::isPlaying()) {
        header->sendToMiniGame(item.position());
        return false;
    }
    if (engine::isPlain(engine::colorByName(collected.target)) && !countsFor(*target, item)) return false;
    level->start(level->tally.collect(type, collected.count, header->send(item, collected, type)));
    return !target->isComplete();
}

}  // namespace game
