#include "game/player/played_levels.h"

#include <algorithm>

#include "engine/core/configure.h"
#include "engine/level/game_manager.h"
#include "platform/base/log.h"
#include "platform/storage/files.h"

namespace game::PlayedLevels {

using namespace platform;
using Type = engine::GameEnum::JSON_MESSAGE_TYPE;

namespace {

constexpr std::string_view columns =
    "level\tmoves\tused\tscore\tstars\tdealt anew\tplain swaps\tswaps for power-ups\n";

std::string_view resultOf(const engine::UserEndData& end) {
    if (end.type == engine::enumName(Type::Win)) return end.star;
    return end.type == engine::enumName(Type::Loser) ? "lost" : "left";
}

}  // namespace

void note(const engine::UserEndData& end) {
    if (writtenDown == 0 || engine::Configure::Instance().AutoRunLevel) return;
    const engine::GameManager& controller = *engine::GameManager::current;
    const engine::Level& level = *controller.level;
    Files& files = Files::shared();
    if (!files.hasUserFile(report)) files.writeUserFile(report, columns);
    files.appendUserFile(
        report, concat(level.LevelNumber, "\t", level.MaxMoves, "\t", controller.UseStepNum, "\t",
                       std::clamp(engine::KwMapData::Instance().score, 0, 999999), "\t", resultOf(end), "\t",
                       controller.NoMatchResetTimes_RECORD, "\t", controller.SwipNoPowerUPMoves_RECORD, "\t",
                       controller.SwipHasPowerUPMoves_RECORD, "\n"));
}

}  // namespace game::PlayedLevels
