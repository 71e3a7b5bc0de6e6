#include "engine/core/gift_packs.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"

namespace engine {

using GameEnum::GoodsId;

void Player::changeGoods(int id, GameEnum::GoodsSource source, int addNum, const ItemsOptions& options) {
    if (const GoodsItem pack{id, addNum, options.minutes}; pack.isGiftPack() || pack.isRandom()) {
        for (const GoodsItem& good : GiftPacks::instance().open({pack})) {
            ItemsOptions ofGood = options;
            ofGood.minutes = good.minutes;
            changeGoods(good.id, source, good.count, ofGood);
        }
        return;
    }
    EventSystem& events = EventSystem::instance();
    PlayerLives& configure = PlayerLives::instance();
    if (source != GameEnum::GoodsSource::none && (addNum > 0 || options.minutes > 0))
        events.send("EVENT_END_USER_OUTPUTDATA", source, id, addNum, options.minutes);

    switch (id) {
        case int(GoodsId::gold):
            setCoins(int64_t(coins()) + addNum, options.updateUI);
            break;
        case int(GoodsId::pointLife):
            if (addNum < 0 && configure.unlimitedSeconds() > 0) return;
            configure.changeLife(addNum);
            if (options.waitForEffect) goodsAreFlying = true;
            if (options.updateUI) events.send("EVENT_UPDATE_LIFE_UI");
            break;
        case int(GoodsId::timeLife):
            configure.addUnlimitedTime(options.minutes * 60.0);
            if (options.updateUI) events.send("EVENT_UPDATE_LIFE_UI");
            break;
        case int(GoodsId::pointGoldLife):
            configure.changeGoldLife(addNum);
            events.sendNow("EVENT_UPDATE_TOWER_LIFE");
            break;
        case int(GoodsId::buildCoin):
            setBuildCoins(int64_t(buildCoins()) + addNum);
            break;
        case int(GameEnum::GoodsType::hideAd):
            removeAds();
            break;
        default:  // boosters and all else, which the game counts
            events.sendNow("EVENT_ROZOZADORIDATA_CHANGEPROPS", id, addNum, options.minutes);
    }
    if (options.updateBoosters) events.send("PROPS_REFRESH_DATA");
}

}  // namespace engine
