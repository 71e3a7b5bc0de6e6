#include "game/events/super_windmill/super_wind_mill_dlg_control.h"

#include <algorithm>

#include "game/events/super_windmill/super_wind_mill_data.h"
#include "game/home/open_map.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(SuperWindMillMapControl) {
    using C = SuperWindMillMapControl;
    c.field("winningStreakSlider", &C::winningStreakSlider_)
        .field("winningStreakText", &C::winningStreakText_);
}

DESCRIBE(SuperWindMillDlgControl) {
    using C = SuperWindMillDlgControl;
    c.field("winningStreakSlider", &C::winningStreakSlider_)
        .field("winningStreakText", &C::winningStreakText_);
    c.field("tipText", &C::tipText_).field("clickHelpHint", &C::clickHelpHint_);
    c.field("notActiveKey", &C::notActiveKey_).field("activeKey", &C::activeKey_);
    c.operation("OnOpenLevelClick", &C::OnOpenLevelClick);
    c.operation("OpenSuperWindMillHelp", &C::OpenSuperWindMillHelp);
}

namespace {

void showWay(Slider& bar, Text& text) {
    constexpr int needed = SuperWindMillData::needed;
    const int won = std::min(SuperWindMillData::Instance().CurWinningStreak.get(), needed);
    bar.setValue(float(won) / needed);
    text.setText(concat(won, "/", needed));
}

}  // namespace

void SuperWindMillMapControl::refresh() { showWay(*winningStreakSlider_, *winningStreakText_); }

void SuperWindMillDlgControl::onStart() {
    SuperWindMillData& data = SuperWindMillData::Instance();
    showWay(*winningStreakSlider_, *winningStreakText_);
    tipText_->setText(data.CurWinningStreak < SuperWindMillData::needed ? notActiveKey_ : activeKey_);
    clickHelpHint_->setActive(data.neverOpened == 1);
    data.neverOpened = 0;
}

void SuperWindMillDlgControl::OnOpenLevelClick() {
    object().get<Popup>()->Close();
    if (OpenMap::current) OpenMap::current->PlayNewLevel();
}

void SuperWindMillDlgControl::OpenSuperWindMillHelp() {
    clickHelpHint_->setActive(false);
    PopupCreate::OpenOnce("UI/Events/superWindMillHelp", "CanvasH2");
}

}  // namespace game
