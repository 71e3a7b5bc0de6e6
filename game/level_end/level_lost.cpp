#include "game/level_end/level_lost.h"

#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/boosters/level_start_view.h"
#include "game/player/level_handle.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(LevelLost_1Control) {
    c.field("LevelNumber", &LevelLost_1Control::LevelNumber_);
    c.field("loseLifeTip", &LevelLost_1Control::loseLifeTip_);
    c.field("keepLifeTip", &LevelLost_1Control::keepLifeTip_);
    c.field("InfiniteLifeObj", &LevelLost_1Control::InfiniteLifeObj_);
    c.field("winStreakTipRoot", &LevelLost_1Control::winStreakTipRoot_);
    c.operation("PlayAgain", &LevelLost_1Control::PlayAgain);
    c.operation("GameQuit", &LevelLost_1Control::GameQuit);
    c.operation("Close", &LevelLost_1Control::Close);
}

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

}  // namespace

void LevelLost_1Control::onStart() {
    LevelNumber_->setText(LevelStartView::titleOf(engine::KwGameData::CurrentLevel, player().levelCateGory));
    loseLifeTip_->setActive(LevelHandle::costsLife());
    keepLifeTip_->setActive(!LevelHandle::costsLife());
    InfiniteLifeObj_->setActive(engine::Configure::Instance().timerInfinite() > 0);
    object().get<Popup>()->replaceClose = [this] { Close(); };
}

bool LevelLost_1Control::leave() {
    return !left_ && !winStreakTipRoot_->holdsBack() && !std::exchange(left_, true);
}

void LevelLost_1Control::PlayAgain() {
    if (!leave()) return;
    object().get<Popup>()->Close();  // the start window comes in its place
    bus().PushEvent("EVENT_PLAY_AGAIN", player().isLoopLevel());
}

void LevelLost_1Control::GameQuit() {
    if (leave()) bus().PushEvent("EVENT_QUIT_MAP", engine::GameEnum::levelResult::lose);
}

void LevelLost_1Control::Close() {
    if (left_) return;
    object().get<Popup>()->Close();
    bus().PushEvent("EVENT_PAUSEDLG_CONTINUE");
}

}  // namespace game
