#include "game/events/level_rush/level_rush_map_ctrl.h"

#include "game/events/level_rush/level_rush_data.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

DESCRIBE(LevelRushMapCtrl) {
    using C = LevelRushMapCtrl;
    c.field("timeText", &C::timeText_).field("rankGo", &C::rankGo_).field("rankText", &C::rankText_);
    c.field("dropNumText", &C::dropNumText_);
}

void LevelRushMapCtrl::onStart() {
    LevelRushData::Instance().CheckNeedUpdateScore();
    refresh();
}

void LevelRushMapCtrl::refresh() {
    const LevelRushData& race = LevelRushData::Instance();
    const bool runs = race.inRace == 1;
    timeText_->setText(runs ? ChangeTimeToString(race.GetLevelRushRemainingTime()) : "IDS_LEVEL_RUSH_2");
    rankGo_->setActive(runs);
    if (runs) rankText_->setText(std::to_string(race.GetPlayerRank()));
}

void LevelRushMapCtrl::landed() {
    const int points = std::exchange(LevelRushData::Instance().justGained, 0);
    dropNumText_->setText(concat("+", points));
    object().get<ClipPlayer>()->play("Gained");
}

}  // namespace game
