#include "game/events/tower/gold_life_display.h"

#include "game/player/player_lives.h"
#include "game/player/player_messages.h"
#include "game/shop/gold_life_shop_window.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(GoldLifeDisplay) {
    using C = GoldLifeDisplay;
    c.field("lifeText", &C::lifeText_).field("timerText", &C::timerText_);
    c.field("heart", &C::heart_).field("buyImage", &C::buyImage_);
    c.operation("BuyGoldLife", &C::buyGoldLife);
}

namespace {

PlayerLives& lives() { return PlayerLives::instance(); }
bool isFull() { return lives().goldLife() >= lives().maxGoldLives(); }

}  // namespace

void GoldLifeDisplay::onCreate() {
    goldLivesChanged.add(*this, [this] { heart_->play("Change"); });
}

void GoldLifeDisplay::onUpdate() {
    const double left = lives().secondsToNextGold();
    const int count = lives().goldLife(), second = secondOf(left);
    if (second == shownSecond_ && count == shownLives_) return;
    shownSecond_ = second;
    shownLives_ = count;
    lives().updateGoldLives();  // tells of those that have come back
    lifeText_->setText(std::to_string(count));
    timerText_->setText(isFull() ? "IDS_COMMON_TOWER_9" : timeText(left));
    buyImage_->setActive(!isFull());
}

void GoldLifeDisplay::buyGoldLife() {
    if (!isFull()) GoldLifeShopWindow::open();
}

}  // namespace game
