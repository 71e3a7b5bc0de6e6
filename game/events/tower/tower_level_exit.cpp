#include "game/events/tower/tower_level_exit.h"

#include "engine/core/event_system.h"
#include "game/config/localization.h"
#include "game/events/tower/tower_conf.h"
#include "game/events/tower/tower_control.h"
#include "game/events/tower/tower_data.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(TowerFloorTip) {
    using C = TowerFloorTip;
    c.field("way", &C::way_).field("levelNodes", &C::levelNodes_).field("chest", &C::chest_);
    c.field("awardTipTxt", &C::awardTipTxt_).field("awardTipsRoot", &C::awardTipsRoot_);
    c.operation("AwardBtnOnClick", &C::AwardBtnOnClick);
}

DESCRIBE(TowerLevelExit) {
    c.operation("Close", &TowerLevelExit::Close).operation("GameQuit", &TowerLevelExit::GameQuit);
}

void TowerFloorTip::onStart() {
    const TowerData& tower = TowerData::Instance();
    const int count = tower.GetCurFloorLevelCount(), current = tower.curLevelIndex;
    if (count == 0) return;  // levels of the tower are also played by testers
    const float width = way_->object().rect()->width(), apart = width / float(count);
    for (int index = 1; index <= count; ++index) {
        Object& node = *clone(Template("UI/Events/TowerLevel"), levelNodes_.get());
        node.rect()->setAnchoredPosition({apart * float(index - 1) - width / 2, 0});
        node.get<UITowerLevel>()->Set(index, current);
    }
    way_->setValue(float(current - 1) / float(count));
    awardTipTxt_->setText(Localization::With("IDS_TOWER_6", count - current + 1));
}

void TowerFloorTip::AwardBtnOnClick() { toggleTowerAward(*awardTipsRoot_, *chest_); }

void TowerLevelExit::onStart() {
    object().get<Popup>()->replaceClose = [this] { Close(); };
}

void TowerLevelExit::Close() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    popup.Close();
    engine::EventSystem::Instance().PushEvent("EVENT_PAUSEDLG_CONTINUE");
}

void TowerLevelExit::GameQuit() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    popup.Close();
    engine::EventSystem::Instance().PushEvent("EVENT_QUIT_MAP", engine::GameEnum::levelResult::quit);
}

}  // namespace game
