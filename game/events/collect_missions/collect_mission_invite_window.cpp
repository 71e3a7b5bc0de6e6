#include "game/events/collect_missions/collect_mission_invite_window.h"

#include "game/home/open_map.h"
#include "game/ui/goods/goods_icon.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CollectMissionInviteWindow) {
    using C = CollectMissionInviteWindow;
    c.field("mission", &C::mission).field("targetIcon", &C::targetIcon_).field("tipText", &C::tipText_);
    c.field("barText", &C::barText_).field("goods", &C::goods_);
    c.operation("PlayLevel", &C::playLevel);
}

void CollectMissionInviteWindow::onStart() {
    CollectMissionData::setColor();
    CollectMissionData& data = CollectMissionData::of(CollectMissionData::Feature(mission));
    data.introduced = data.periods;
    const MissionLevelInfo& first = data.stage(1);
    targetIcon_->picture = Picture(data.icon());
    tipText_->setText(data.goal(first.count));
    barText_->setText(concat("0/", first.count));
    for (const engine::GoodsItem& good : first.awards)
        cloneAs<GoodsIcon>(Template("UI/Shop/PackGood"), goods_.get()).show(good);
}

void CollectMissionInviteWindow::playLevel() {
    object().get<Popup>()->close();
    if (OpenMap::current) OpenMap::current->playNewLevel();
}

}  // namespace game
