#include "game/events/level_rush/level_rush_tip.h"

#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/events/level_rush/level_rush_data.h"
#include "game/home/gift_control.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(LevelRushTip) {
    c.field("goods", &LevelRushTip::goods_);
    c.operation("OnStartLevelRushBtnClick", &LevelRushTip::OnStartLevelRushBtnClick);
}

void LevelRushTip::onStart() {
    LevelRushData::Instance().offered = Clock::shared().local().date();
    if (const LevelRushInfo* prize = LevelRushConfMan::GetInfo())
        for (const engine::GameItemConf& good : prize->awardItemList)
            clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void LevelRushTip::OnStartLevelRushBtnClick() {
    if (LevelRushData::Instance().inRace == 1) return;
    object().get<Popup>()->Close();
    if (!SwitchRuntimeMan::Instance().isInTime(engine::GameEnum::switchType::LevelRush)) return;
    LevelRushData::Instance().JoinLevelRush();
    GiftControl::Give(
        {.goods = {{int(engine::GameEnum::propsType::timeLife), 0, LevelRushData::totalRaceSeconds / 60}},
         .title = "IDS_LEVEL_RUSH_1",
         .closed = [] { PopupCreate::OpenOnce("UI/Events/levelRushPop", "CanvasH"); }});
}

}  // namespace game
