#include "game/events/collect_missions/collect_mission_tip_ctrl.h"

#include "game/home/open_map.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CollectMissionTipCtrl) {
    using C = CollectMissionTipCtrl;
    c.field("mission", &C::mission).field("targetIcon", &C::targetIcon_).field("tipText", &C::tipText_);
    c.field("BarText", &C::BarText_).field("goods", &C::goods_);
    c.operation("OnPlayBtn", &C::OnPlayBtn);
}

void CollectMissionTipCtrl::onStart() {
    CollectMissionData::setColor();
    CollectMissionData& data = CollectMissionData::of(CollectMissionData::switchType(mission));
    data.introduced = 1;
    const MissionLevelInfo& first = data.stage(1);
    targetIcon_->picture = Picture(data.icon());
    tipText_->setText(data.goal(first.count));
    BarText_->setText(concat("0/", first.count));
    for (const engine::GameItemConf& good : first.awardList)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
}

void CollectMissionTipCtrl::OnPlayBtn() {
    object().get<Popup>()->Close();
    if (OpenMap::current) OpenMap::current->PlayNewLevel();
}

}  // namespace game
