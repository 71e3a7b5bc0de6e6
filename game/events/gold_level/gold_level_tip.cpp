#include "game/events/gold_level/gold_level_tip.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/gold_level/gold_level_data.h"
#include "game/events/hard_road/hard_levels.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/time_text.h"
#include "game/ui/transition.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(GoldLevelTip) {
    using C = GoldLevelTip;
    c.field("playBtn", &C::playBtn_).field("nextTimeBtn", &C::nextTimeBtn_);
    c.field("nextTimeText", &C::nextTimeText_);
    c.operation("OnBtnPlay", &C::OnBtnPlay);
}

void GoldLevelTip::OpenGoldLevelTip(int level) {
    if (Object* tip = PopupCreate::OpenOnce(window, "CanvasH")) tip->get<GoldLevelTip>()->goldLevel_ = level;
}

void GoldLevelTip::onStart() {
    const bool done = goldLevel_ == 0 && GoldLevelData::Instance().isCompleted == 1;
    playBtn_->setActive(!done);
    nextTimeBtn_->setActive(done);
}

void GoldLevelTip::onUpdate() {
    if (goldLevel_ != 0) return;
    const int left =
        SwitchRuntimeMan::Instance().GetActivityCloseTime(engine::GameEnum::switchType::GoldLevel);
    if (std::exchange(shownSecond_, left) == left) return;
    if (left == EventPeriod::over) return object().get<Popup>()->Close();
    nextTimeText_->setText(ChangeTimeToString(left));
}

void GoldLevelTip::OnBtnPlay() {
    if (!Transition::LoadLevel("PlayNew")) return;
    // The building whose reward was looked at before isn't meant by the level of the day.
    if (goldLevel_ == 0) ConfigManager::Instance().constructAwardConfMan.tryGetConAwardLevelId = -1;
    engine::KwGameData::CurrentLevel =
        goldLevel_ != 0 ? goldLevel_ : GoldLevelData::Instance().TodayGoldLevel();
    engine::VavaraZodadaData::Instance().levelCateGory = engine::GameEnum::levelCategory::normal;
    HardLevels::choose(0);
}

}  // namespace game
