#include "engine/core/configure.h"
#include "engine/core/gift_packs.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"

namespace engine {

using GameEnum::ITEM_ID;

void VavaraZodadaData::ItemsUpdate(int id, GameEnum::OutputType source, int addNum,
                                   const ItemsOptions& options) {
    if (const GameItemConf pack{id, addNum, options.minutes}; pack.IsGiftPack()) {
        for (const GameItemConf& good : GiftPacks::Instance().open({pack})) {
            ItemsOptions ofGood = options;
            ofGood.minutes = good.minute;
            ItemsUpdate(good.id, source, good.num, ofGood);
        }
        return;
    }
    EventSystem& events = EventSystem::Instance();
    Configure& configure = Configure::Instance();
    if (source != GameEnum::OutputType::none && (addNum > 0 || options.minutes > 0))
        events.PushEvent("EVENT_END_USER_OUTPUTDATA", source, id, addNum, options.minutes);

    switch (id) {
        case int(ITEM_ID::Gold):
            SavePlayerCoin(int64_t(playerCoin()) + addNum, options.updateUI);
            break;
        case int(ITEM_ID::PointLife):
            if (addNum < 0 && configure.timerInfinite() > 0) return;
            configure.changeLife(addNum);
            if (options.waitForEffect) GoldAddWait = true;
            if (options.updateUI) events.PushEvent("EVENT_UPDATE_LIFE_UI");
            break;
        case int(ITEM_ID::TimeLife):
            configure.addInfiniteTime(options.minutes * 60.0);
            if (options.updateUI) events.PushEvent("EVENT_UPDATE_LIFE_UI");
            break;
        case int(ITEM_ID::PointGoldLife):
            configure.changeGoldLife(addNum);
            events.PushSynchronizationEvent("EVENT_UPDATE_TOWER_LIFE");
            break;
        case int(ITEM_ID::BuildCoin):
            SaveBuildCoin(int64_t(buildCoin()) + addNum);
            break;
        case int(GameEnum::propsType::hideAd):
            SaveRemoveAd();
            break;
        default:  // boosters and all else, which the game counts
            events.PushSynchronizationEvent("EVENT_ROZOZADORIDATA_CHANGEPROPS", id, addNum, options.minutes);
    }
    if (options.refrestPropsIcon) events.PushEvent("PROPS_REFRESH_DATA");
}

}  // namespace engine
