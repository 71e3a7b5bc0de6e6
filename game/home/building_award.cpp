#include "game/home/building_award.h"

#include "game/hooks.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/settings.h"

namespace game {

std::string BuildingAward::keyOf(int award) { return platform::concat(award, stored); }

bool BuildingAward::isTaken(int award) { return platform::Settings::shared().getInt(keyOf(award)) == 1; }

void BuildingAward::claim() const {
    if (inPlay < 1) return;
    platform::Settings::shared().setInt(keyOf(inPlay), 1);
    Hooks::progressChanged("conAwardInfo");
    platform::logInfo("GetAwardLevel ", inPlay);
    buildingAwardClaimed.sendLater(inPlay);
}

}  // namespace game
