#include "game/boosters/level_start_footer.h"

#include "game/config/localization.h"
#include "game/events/rankings/crown_ranking_window.h"
#include "game/ui/time_text.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(LevelStartFooter) {
    using C = LevelStartFooter;
    c.field("winStreakRoot", &C::winStreakRoot_).field("winStreakIcon", &C::winStreakIcon_);
    c.field("ranking", &C::ranking_).field("rankIcon", &C::rankIcon_).field("rankText", &C::rankText_);
    c.field("rankingTimeText", &C::rankingTimeText_);
    c.field("tower", &C::tower_);
    c.operation("OpenRanking", &C::openRanking);
}

void LevelStartFooter::show(const LevelStartView& view) {
    using engine::GameEnum::LevelCategory;
    tower_->setActive(view.category == LevelCategory::tower);
    winStreakRoot_->setActive(view.winStreak > 0);
    for (size_t i = 0; i < winStreakIcon_.size(); ++i) winStreakIcon_[i]->grey = int(i) >= view.winStreak;

    ranking_->setActive(view.rank > 0);
    crowns_ = view.category == LevelCategory::loop;
    rankIcon_->picture = Picture(crowns_ ? "crown" : "starGold");
    rankText_->setText(Localization::with("IDS_LEVEL_RUSH_5", view.rank));
    timeLeft_ = view.rankSeconds;
    rankingTimeText_->object().setActive(view.rankSeconds >= 0);
    rankingTimeText_->setText(timeAsText(std::max(view.rankSeconds, 0)));
}

void LevelStartFooter::onUpdate() {
    if (timeLeft_ <= 0) return;
    const int before = int(timeLeft_);
    timeLeft_ = std::max(timeLeft_ - frameTime, 0.0);
    if (int(timeLeft_) != before) rankingTimeText_->setText(timeAsText(int(timeLeft_)));
}

// Of the stars of all players, or of the crowns in the player's group.
void LevelStartFooter::openRanking() {
    CrownRankingWindow::open(crowns_ ? CrownRankingWindow::group : CrownRankingWindow::stars);
}

}  // namespace game
