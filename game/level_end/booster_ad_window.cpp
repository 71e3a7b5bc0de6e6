#include "game/level_end/booster_ad_window.h"

#include "engine/core/player.h"
#include "game/home/gift_window.h"
#include "game/level_end/level_end_window.h"
#include "game/player/ads.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(BoosterAdWindow) {
    c.field("videoButton", &BoosterAdWindow::videoButton_);
    c.operation("WatchVideo", &BoosterAdWindow::watchVideo).operation("Close", &BoosterAdWindow::close);
}

namespace {

engine::Player& player() { return engine::Player::instance(); }

}  // namespace

void BoosterAdWindow::onCreate() {
    videoWatched.add(*this, [this](const std::string& purpose) {
        if (const std::string& word = purpose; word == "Item7" || word == "Item8") giveAward();
    });
    videoClosed.add(*this, [this] { videoButton_->setActive(true); });
}

void BoosterAdWindow::onStart() {
    object().get<Popup>()->insteadOfClose = [this] { close(); };
}

// The good that is given also says which booster the level begins with.
void BoosterAdWindow::watchVideo() {
    if (!Ads::current || !Ads::current->hasVideo()) return;
    videoButton_->setActive(false);
    player().videoGood = Random::shared().range(6, 8);
    player().videoGoodCount = 1;
    player().videoPurpose = concat("Item", player().videoGood + 1);
    Ads::current->showVideo();
}

// The good is the player's by now.
void BoosterAdWindow::giveAward() {
    object().get<Popup>()->close();
    GiftWindow::give({.goods = {{player().videoGood, player().videoGoodCount}},
                      .alreadyGiven = true,
                      .canvas = "CanvasO",
                      .scene = "PlayNew"});
    Ads::current->loadVideo();
}

void BoosterAdWindow::close() {
    object().get<Popup>()->close();
    if (LevelEndWindow* result = LevelEndWindow::current.get()) result->openLevelStart();
}

}  // namespace game
