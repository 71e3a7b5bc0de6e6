// A driver command for whoever wants to know what a player owns: he takes every present that waits for him on
// the map, wherever it is.
#include "engine/core/output_type.h"
#include "engine/core/player.h"
#include "engine/core/switch_type.h"
#include "game/config/tables.h"
#include "game/events/passes/pass.h"
#include "game/home/gift_window.h"
#include "game/home/open_map.h"
#include "game/map/star_award_window.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/base/text.h"
#include "platform/driver/driver.h"
#include "platform/storage/settings.h"

namespace tools {

using namespace platform;

namespace {

engine::Player& player() { return engine::Player::instance(); }

// Four levels build a house, five houses are a page. Small games are left to whoever likes them.
void takeFromBuildings() {
    constexpr int levelsOfOne = 4, onPage = 5, smallGames = 8000;
    game::ConstructAwardTable& awards = game::Tables::instance().constructAwardTable;
    for (int house = 0; (house + 1) * levelsOfOne <= player().completedLevel; ++house) {
        const int id = (house + 1) * levelsOfOne;
        const auto* goods = awards.find(house / onPage + 1);
        const std::string taken = platform::format("{0}_ConstructAwardIsGet", id);
        if (!goods || house % onPage >= std::ssize(*goods) || Settings::shared().getInt(taken) == 1) continue;
        const engine::GoodsItem good = (*goods)[size_t(house % onPage)];
        if (good.id > smallGames && !good.isGiftPack()) continue;
        Settings::shared().setInt(taken, 1);
        game::GiftWindow::credit({.goods = {good}});
    }
}

void takeStarChests() {
    const game::StarAwardTable& chests = game::Tables::instance().starAwardTable;
    for (const game::StarAwardInfo* next = chests.find(player().startAwardId);
         next && player().allStars() >= int(next->starCount); next = chests.find(player().startAwardId)) {
        player().setStarAward(player().startAwardId + 1);
        game::GiftWindow::credit({.goods = next->awardItemList});
    }
}

void takeFromPasses() {
    using enum engine::GameEnum::SwitchType;
    for (const auto event : {season, Thanksgiving, Christmas}) {
        game::Pass& pass = game::Pass::of(event);
        if (!pass.info()) continue;
        for (const game::PassNodeInfo& node : pass.info()->nodeList) pass.take(node, false);
    }
}

}  // namespace

static const DriverCommand presents("presents", "", [](Driver&, const ScriptWords&) {
    if (!game::OpenMap::current) throw ScriptError("the map isn't open");
    takeFromBuildings();
    takeStarChests();
    takeFromPasses();
});

}  // namespace tools
