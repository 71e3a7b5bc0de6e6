#include "game/hud/header_timer.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "platform/base/log.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::LevelSaveDataHandler;

DESCRIBE(HeaderTimer) {
    c.field("TimerNumber", &HeaderTimer::TimerNumber_).field("anim", &HeaderTimer::anim_);
}

void HeaderTimer::onEnable() {
    if (anim_) anim_->stop();
    shown_ = -1;
    const engine::Level* level = GameManager::current ? GameManager::current->getLevel() : nullptr;
    const Json* saved = KwMapData::Instance().createBySaveData
                            ? LevelSaveDataHandler::Instance().GetCumstomData(savedTime)
                            : nullptr;
    SetTime(saved && saved->is_number() ? saved->get<float>() : level ? float(level->TimeLimit) : 0);
}

void HeaderTimer::SetTime(float newTime) { countDown_ = std::clamp(newTime, 0.0f, 100000.0f); }

void HeaderTimer::onUpdate() {
    ShowTime();
    if (KwMapData::Instance().gameMode() != engine::GameEnum::GameModes::Play) return;
    countDown_ = std::max(0.0f, countDown_ - frameTime);
    GameManager* controller = GameManager::current.get();
    // The last target may be met while its piece still flies.
    if (countDown_ == 0 && controller && !controller->IsLevelCompleted()) controller->OnTimeUp();
}

void HeaderTimer::ShowTime() {
    constexpr int most = 599, warning = 30, ticking = 10, reminder = 3;
    const int left = std::min(int(countDown_), most);
    if (left == shown_) return;
    shown_ = left;
    const int seconds = left % 60;
    if (TimerNumber_) TimerNumber_->setText(concat(left / 60, seconds < 10 ? ":0" : ":", seconds));
    // Each half minute it is called to mind; the last one for good.
    if (seconds == warning && anim_) anim_->play("Warning");
    if (left > warning && seconds == warning - reminder && anim_) anim_->stop();
    if (KwMapData::Instance().gameMode() != engine::GameEnum::GameModes::Play) return;
    if (left == warning) engine::playSound("FewSecondsSound");
    if (left <= ticking && left > 0) engine::playSound("SecondSound");
}

}  // namespace game
