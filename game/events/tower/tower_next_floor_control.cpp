#include "game/events/tower/tower_next_floor_control.h"

#include "game/events/tower/tower_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(TowerNextFloorControl) {
    using C = TowerNextFloorControl;
    c.field("chests", &C::chests_).field("tipText", &C::tipText_).field("btnText", &C::btnText_);
    c.operation("NextBtnOnClick", &C::NextBtnOnClick);
}

void TowerNextFloorControl::Open(std::function<void()> goOn) {
    if (Object* window = PopupCreate::OpenOnce("UI/Events/TowerNextFloor", "CanvasH"))
        window->get<TowerNextFloorControl>()->callBack_ = std::move(goOn);
}

void TowerNextFloorControl::onStart() {
    const TowerData& tower = TowerData::Instance();
    for (int floor = 1; floor <= tower.GetFloorCount(); ++floor) {
        const bool open = floor <= tower.curFloorIndex;
        Object& chest = *clone(Template("UI/Events/TowerChest"), chests_.get());
        chest.child("Open")->setActive(open);
        chest.child("Closed")->setActive(!open);
        chest.child("Number")->get<Text>()->setText(std::to_string(floor));
    }
    if (!tower.IsTowerFinish()) return;
    tipText_->setText("IDS_COMMON_TOWER_10");
    btnText_->setText("IDS_COMMON_LEVELLOST_1_WIN_3");
}

void TowerNextFloorControl::NextBtnOnClick() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    popup.Close();
    if (callBack_) callBack_();
}

}  // namespace game
