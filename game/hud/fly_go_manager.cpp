#include "game/hud/fly_go_manager.h"

#include "engine/pieces/kw_jewel.h"
#include "game/hud/header.h"

namespace game {

DESCRIBE(FlyGoManager) {}

const engine::EventTable<FlyGoManager> FlyGoManager::events = {
    {"EVENT_JEWEL_COLLECT",
     [](FlyGoManager& m, const engine::Payload& p) {
         if (auto* jewel = p[0].as<engine::Kw_Jewel>()) m.JewelCollect(*jewel, p[1].asText());
     }},
};

void FlyGoManager::JewelCollect(engine::Kw_Jewel& jewel, std::string_view obstacleName) {
    if (Header::current) Header::current->UpdateTargetNumber(jewel.object(), {.ObstacleName = obstacleName});
}

}  // namespace game
