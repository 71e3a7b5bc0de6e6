#include "game/level_end/move_offer.h"

#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "game/config/shop_tables.h"
#include "game/config/tables.h"
#include "game/online/play_counts.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "game/player/player_lives.h"
#include "game/player/player_reports.h"

namespace game {

using engine::GameEnum::GoodsType;

namespace {

// Rows of the coin shop, by how often moves were bought in this level.
constexpr int shopRows[] = {23, 24, 25, 26, 27};

Player& player() { return Player::instance(); }

}  // namespace

int MoveOffer::ownFiveMoves() { return PlayerGoods::instance().held(GoodsType::fiveMove)->count(); }

MoveOffer MoveOffer::next() {
    const bool free =
        player().highestLevel() <= engine::Engine::instance().engineConfig.getInt("FreeGetMoveLevel");
    if (!free && !player().isTowerLevel() && ownFiveMoves() > 0)
        return {Pay::ownGood, 0, {{int(GoodsType::fiveMove), 1}}};

    engine::LevelRun& run = engine::liveLevel().run;
    // After a video for moves the price stays once.
    const bool afterVideo = run.brokenVideoLevel == engine::liveLevel().start.number;
    if (afterVideo) run.brokenVideoLevel = 0;
    const bool raisesPrice = !free && !afterVideo;
    run.movePurchases += raisesPrice;

    const int row = shopRows[std::clamp(run.movePurchases - 1, 0, int(std::size(shopRows)) - 1)];
    const GoldShopInfo* conf = Tables::instance().goldShopTable.find(row);
    if (!conf) return {Pay::nothing, 0, {{int(GoodsType::fiveMove), 1}}, raisesPrice};
    return {free ? Pay::nothing : Pay::coins, conf->cost(), conf->awards, raisesPrice};
}

void MoveOffer::withdraw() const { engine::liveLevel().run.movePurchases -= raisesPrice; }

int MoveOffer::missing() const { return pay == Pay::coins ? std::max(cost - player().coins(), 0) : 0; }

bool MoveOffer::take() const {
    if (!canPay()) return false;
    PlayerGoods& goods = PlayerGoods::instance();
    if (pay == Pay::ownGood) {
        if (ownFiveMoves() == 0) return false;
        goods.change(GoodsType::fiveMove, -1, 0);
        return true;
    }
    ++PlayCounts::instance().extraMovesBought;
    engine::liveLevel().run.boosterUses[6] += cost;
    if (pay == Pay::nothing) return true;
    player().setCoins(player().coins() - cost);
    engine::LevelSaver::instance().noteCoins(cost);
    PlayerReports::instance().reportSpending(engine::GameEnum::SpendingReason::buyMove, int(GoodsType::gold),
                                             cost, false);
    return true;
}

}  // namespace game
