#include "game/daily/old_player_returns_control.h"

#include "engine/core/output_type.h"
#include "engine/core/stored_value.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(OldPlayerReturnsControl) { c.field("itemIocnRoot", &OldPlayerReturnsControl::itemIocnRoot_); }

namespace {

// The start of the program has noticed it (game/flow/level_btn.cpp).
engine::Stored<int> isBack{"OldPlayerReturn"};

const std::vector<OldPlayerReturnsConf>& gifts() {
    return ConfigManager::Instance().OldPlayerReturnsConfMan.oldPlayerReturnsConfList;
}

}  // namespace

bool OldPlayerReturnsControl::isDue() { return isBack == 1 && !gifts().empty(); }

void OldPlayerReturnsControl::onStart() {
    object().get<Popup>()->closeCallBack = [this](bool) { give(); };
    if (gifts().empty()) return;
    for (const engine::GameItemConf& good : gifts()[0].rewardList)
        clone(Template("game/ui/frame/ItemIconInGift"), itemIocnRoot_.get())
            ->get<ItemIconControl>()
            ->SetInfo(good);
}

void OldPlayerReturnsControl::give() {
    if (!isDue()) return;
    isBack = 0;
    GiftControl::Give({.goods = gifts()[0].rewardList, .source = engine::GameEnum::OutputType::giftPack});
}

}  // namespace game
