#include "engine/core/feature.h"
#include "game/home/map_memory.h"
#include "game/map/level_button.h"
#include "game/map/level_stars_effect.h"
#include "game/map/map_scene.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "game/ui/transition.h"
#include "platform/scene/world.h"

namespace game {

// They begin when the loading picture is gone.
bool MapScene::starsFlying() const {
    return Transition::isLoading() || starsToLevelButton->object().active();
}

// From the level that has brought them.
void MapScene::showStarsLeft() {
    const int left = MapMemory::instance().starsGained;
    LevelButton* from = button(MapMemory::instance().chosenLevel);
    if (!from) from = currentButton();
    if (left > 0 && from) flyStarsToTopBar(left, *from);
}

Sequence MapScene::showRoadGains() {
    using enum engine::GameEnum::Feature;
    static constexpr std::array collecting{
        collectJewelMission, makePowerUpJewelMission, moonAward, season,    goldenPigCoin,
        snailRacing,         GoldenCupRace,           GemVault,  LevelRush, Merge};
    return showLevelGains(collecting);
}

void MapScene::beginNews() { news_ = start(showNews()); }

Sequence MapScene::showNews() {
    co_await nextFrame();
    co_await until([this] { return !starsFlying(); });
    if (Player::instance().isTowerLevel()) co_await start(windowsClosed());  // its window comes first
    showStarsLeft();
    if (PlayerGoods::instance().coinsToShow > 0) co_await start(flyWonCoins());
    co_await start(showRoadGains());  // a level may have been won again
    LevelButton* current = currentButton();
    if (!current) co_return;  // windows open by themselves on its page
    co_await start(growBuilding(current));
    co_await start(autoOpenAfterOpening());
    co_await start(autoOpenAfterLaunch());
    co_await start(autoOpenMissed());
    co_await start(autoOpenBeforeNextLevel());
}

}  // namespace game
