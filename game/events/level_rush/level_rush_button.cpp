#include "game/events/level_rush/level_rush_button.h"

#include "game/events/level_rush/level_rush_data.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

DESCRIBE(LevelRushButton) {
    using C = LevelRushButton;
    c.field("timeText", &C::timeText_).field("rank", &C::rank_).field("rankText", &C::rankText_);
    c.field("dropNumText", &C::dropNumText_);
}

void LevelRushButton::onStart() {
    LevelRushData::instance().catchUp();
    refresh();
}

void LevelRushButton::refresh() {
    const LevelRushData& race = LevelRushData::instance();
    const bool runs = race.inRace == 1;
    timeText_->setText(runs ? timeAsText(race.secondsLeft()) : "IDS_LEVEL_RUSH_2");
    rank_->setActive(runs);
    if (runs) rankText_->setText(std::to_string(race.playerRank()));
}

void LevelRushButton::landed() {
    const int points = std::exchange(LevelRushData::instance().justGained, 0);
    dropNumText_->setText(concat("+", points));
    object().get<ClipPlayer>()->play("Gained");
}

}  // namespace game
