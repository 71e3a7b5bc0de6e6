// Slot machines pay with power-ups, which land on plain pieces.
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/jewel.h"
#include "game/element_rules/element_host.h"
#include "game/obstacles/throwers/thrown_kinds.h"

namespace game {

using namespace engine;
using GameEnum::PowerUpType;

constinit const std::array<SlotPrize, 6> slotPrizes = {{{PowerUpType::BOMB, "boom"},
                                                        {PowerUpType::MISSILE, "rocket_red"},
                                                        {PowerUpType::LINE, "line2"},
                                                        {PowerUpType::WIND_MILL, "windmill"},
                                                        {PowerUpType::MISSILE, "rocket_red"},
                                                        {PowerUpType::WIND_MILL, "windmill"}}};

namespace {

const ThrownKind powerUps({
    .flyer = "slotMachineEffect",
    .picture = [](int reel) { return Picture(slotPrizes[reel].picture); },
    .choose = [](Board& board, int) { return board.landingPlace(true); },
    .ontoPieces = true,
    .land =
        [](const Landed& landed) {
            Jewel* piece = liveBoard().jewelAt(landed.cell.x, landed.cell.y, true);
            piece->setPowerUp(int(slotPrizes[landed.value].kind), false);
        },
});

const ElementEvents events = {{"EVENT_POWERUP_JEWEL_SLOTMACHINE", [](ElementHost&, const Payload& p) {
                                   const int reel = p[3].asInt();
                                   if (reel < 0 || reel >= int(std::size(slotPrizes))) return;
                                   const Vec2 machine{p[0].asFloat(), p[1].asFloat() + 0.3f};
                                   powerUps.throwFrom({machine, machine, machine}, reel);
                               }}};

}  // namespace

}  // namespace game
