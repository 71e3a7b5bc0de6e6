// Slot machines pay with power-ups, which land on plain pieces.
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/kw_jewel.h"
#include "game/element_rules/level_event_process.h"
#include "game/obstacles/throwers/thrown_kinds.h"

namespace game {

using namespace engine;
using GameEnum::powerUpType;

constinit const std::array<SlotPrize, 6> slotPrizes = {{{powerUpType::BOMB, "boom"},
                                                        {powerUpType::MISSILE, "rocket_red"},
                                                        {powerUpType::LINE, "line2"},
                                                        {powerUpType::WIND_MILL, "windmill"},
                                                        {powerUpType::MISSILE, "rocket_red"},
                                                        {powerUpType::WIND_MILL, "windmill"}}};

namespace {

const ThrownKind powerUps({
    .flyer = "slotMachineEffect",
    .picture = [](int reel) { return Picture(slotPrizes[reel].picture); },
    .choose = [](Level& level, int) { return level.GetEleRejectTarget(true); },
    .ontoPieces = true,
    .land =
        [](const Landed& landed) {
            Kw_Jewel* piece = GameManager::current->level->GetJewel(landed.cell.x, landed.cell.y, true);
            piece->SetPowerUp(int(slotPrizes[landed.value].kind), false);
        },
});

const ElementEvents events = {{"EVENT_POWERUP_JEWEL_SLOTMACHINE", [](LevelEventProcess&, const Payload& p) {
                                   const int reel = p[3].asInt();
                                   if (reel < 0 || reel >= int(std::size(slotPrizes))) return;
                                   const Vec2 machine{p[0].asFloat(), p[1].asFloat() + 0.3f};
                                   powerUps.throwFrom({machine, machine, machine}, reel);
                               }}};

}  // namespace

}  // namespace game
