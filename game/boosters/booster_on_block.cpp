// A booster that the player aims at an obstacle, or at what lies under a curtain. On pieces the controller
// uses it itself.
#include "engine/board/block.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"

namespace game {

using namespace engine;

namespace {

using enum GameEnum::itemType;

// Missiles leave these alone. All others that take a hammer have a MissileKind.
constexpr GameEnum::itemType hammered[] = {RED_JEWEL,    GREEN_JEWEL,  BLUE_JEWEL, PINK_JEWEL, YELLOW_JEWEL,
                                           ORANGE_JEWEL, RANDOM_COLOR, BIRDCAGE,   MISTERYBOX, SEWAGETANK};

// Some hide at times, and can't be hit then. Fire is put out beside it.
bool takesHammer(const Block& block) {
    if (const MissileKind* kind = MissileKind::of(block.itemType))
        return block.itemType != FIRE && kind->hits(block) > 0;
    return std::ranges::find(hammered, block.itemType) != std::end(hammered);
}

// A tutorial lets a booster do its work only where it says: in a cell, or in the line of cells that share its
// x or y.
bool isTaught(const KwMapDataDelegate::Cells& hook, KwVector2Int usual, KwVector2Int cell,
              int KwVector2Int::*line = nullptr) {
    if (KwMapData::Instance().gameMode() != GameEnum::GameModes::Hint) return true;
    const std::span<const int> taught = hook();
    const KwVector2Int at{taught.empty() ? usual.x : taught[0], taught.size() < 2 ? usual.y : taught[1]};
    return line ? cell.*line == at.*line : cell == at;
}

void use(LevelEventProcess&, const Payload& p) {
    const Vec3 point = p[0].asVec3();
    const KwVector2Int cell{int(std::floor(point.x + 0.5f)), int(std::floor(point.y + 0.5f))};
    GameManager& controller = *GameManager::current;
    const KwMapDataDelegate& game = KwMapDataDelegate::Instance();
    const std::string booster = KwMapData::Instance().activeBooster;
    const Block* block = controller.getLevel()->GetBlockAtPosition(point);
    const bool curtain = KwMapData::Instance().GetRecurtainAtLocation(cell.x, cell.y);
    bool used = false;
    if (booster == "HVHit")
        used = isTaught(game.GetHVHitHintCoordinateHander, {4, 4}, cell, block ? &KwVector2Int::y : nullptr);
    else if (booster == "Lightening")
        used = ((block && takesHammer(*block)) || curtain) &&
               isTaught(game.GetLightingHintCoordinateHander, {4, 5}, cell);
    else if (booster == "Glove")
        used = block && isTaught(game.GetGloveHintCoordinateHander, {1, 0}, cell, &KwVector2Int::x);
    if (!used) return;
    if (booster == "Glove") {
        EventSystem::Instance().PushSynchronizationEvent("EVENT_USE_GOLVE_C", cell.x, p[1]);
    } else {
        controller.processBooster(cell.x, cell.y, booster);
        controller.selectedJewel = nullptr;
    }
    EventSystem::Instance().PushSynchronizationEvent("EVENT_HINTMAN_SHOWNEXTOK");
}

const ElementEvents events = {{"EVENT_BOOSTER_ON_BLOCK", use}};

}  // namespace

}  // namespace game
