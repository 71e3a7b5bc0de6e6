// A won level to its end: the message, the bonus (moves and seconds left over become power-ups, and all of
// them go off), the way out, the booking, and what comes after.
#include <cmath>

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/level_start.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "engine/level/parts/ending.h"
#include "engine/level/parts/tally.h"
#include "engine/level/play_scene.h"
#include "engine/level/robots.h"
#include "game/ads/level_end_ads.h"
#include "game/element_rules/element_rule.h"
#include "game/events/todays_tasks.h"
#include "game/flow/dynamic_difficulty.h"
#include "game/flow/game_level_controller.h"
#include "game/home/building_award.h"
#include "game/home/game_events.h"
#include "game/hud/header.h"
#include "game/hud/header_moves.h"
#include "game/hud/header_score.h"
#include "game/hud/message_feedback.h"
#include "game/hud/mini_games.h"
#include "game/level_end/level_end_window.h"
#include "game/level_end/mid_level_windows.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/player/level_booking.h"
#include "game/player/level_look.h"
#include "game/player/mini_game.h"
#include "game/player/player_goods.h"
#include "platform/base/random.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/screen.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/ui/layout_rect.h"

namespace game {

using namespace engine;
using enum GameEnum::LevelMode;
using GameEnum::PowerUpType;

namespace {

LevelController& controller() { return *LevelController::current; }
LevelRun& run() { return liveLevel().run; }

void addBonus(int points, Vec3 place) {
    controller().tally.addScore(points);
    if (HeaderScore* score = HeaderScore::current.get()) score->showGain(place);
}

// How the coins of a bonus power-up swing out on their way.
constexpr Vec3 coinBends[] = {{-2, -2}, {2, -2}, {0, -4}};

// As a share of the view's height: above the bottom bar, below the board.
float heightOfSkip() {
    struct Heights {
        float usual, slim;
    };
    const Heights heights = liveBoard().rows <= 6   ? Heights{0.182f, 0.196f}
                            : liveBoard().rows == 7 ? Heights{0.19f, 0.201f}
                                                    : Heights{0.172f, 0.185f};
    const Vec2 screen = Screen::shared().size();
    return screen.y < 2 * screen.x ? heights.usual : heights.slim;
}

}  // namespace

bool GameLevelController::isGoldRewardLevel() {
    return Player::instance().isCrownLevel() || PlayerGoods::instance().isNewNormalLevel() || isGoldLevel() ||
           MiniGame::isPlaying();
}

void GameLevelController::won() {
    if (Header* header = Header::current.get()) header->sortTopView(SortingLayer::UILayer, 8);
    ElementRule::tell(&ElementRule::Answers::won);
    if (HeaderMoves* moves = HeaderMoves::current.get()) moves->cheer();
    start(onLevelCompleted());
}

Sequence GameLevelController::onLevelCompleted() {
    goldOwed_ = 0;
    co_await until([] { return !MessageFeedback::current || !MessageFeedback::current->showing(); });
    if (MiniGame::isPlaying()) {
        co_await start(endMiniGame(true));
        co_return;
    }
    co_await start(showLevelCleared());
    showQuickEnd();
    if (Header* header = Header::current.get(); header && isGoldRewardLevel()) header->changeTargetsToGold();
    if (isGoldLevel()) {
        const LevelTarget& coins = run().targets[GameEnum::TargetType::Gold];
        run().gold = coins.current - coins.onItsWay;  // the others count when they arrive
        BuildingAward::instance().claim();
    }

    if (liveLevel().maxMoves > 0) co_await start(movesToPowerUps());
    if (liveLevel().timeLimit > 0) co_await start(timeToBombs());
    if (!controller().ending.skipsBonus) {
        co_await start(fireworks());
    }
    if (controller().ending.skipsBonus && isGoldRewardLevel()) {
        const int skipped = int(std::nearbyint(std::exchange(movesSkipped_, 0) * 1.5));
        liveLevel().run.gold += skipped + std::exchange(goldOwed_, 0);
    }
    // The level is booked with all its coins.
    co_await until([this] { return std::ranges::none_of(goldFlights_, &SequenceHandle::running); });
    tellGameLater(&LevelGame::moveBarsOut);
    controller().ending.slideOut();
    co_await until([] { return !controller().ending.shouldSlideOut; });
    boardRests_ = BusyCount(&Holds::board);
}

Sequence GameLevelController::showLevelCleared() {
    if (Header::current) Header::current->sortTopView(SortingLayer::UILayer, -5);
    const PlayScene* scene = PlayScene::instance();
    const Ref<Object> message = scene ? scene->levelClearedMessage : Ref<Object>();
    if (message) message->setActive(true);
    Statistics::reportLevelStep(liveLevel().start.number, "comp");
    playSound("MenuOpen2Click");
    playSound("BlastTimeSound");
    co_await until([message] { return !message || !message->activeInTree(); });
    if (Header::current) Header::current->sortTopView(SortingLayer::Cage, -5);
}

// Its power-ups go off before the small game shows its end.
Sequence GameLevelController::endMiniGame(bool won) {
    constexpr float pause = 0.08f;
    const auto skipped = [] { return controller().ending.skipsBonus; };
    if (!skipped()) {
        controller().setMode(ShowTime);
        co_await start(firePowerUps(controller().ending.bonusStepPause + pause));
        co_await seconds(pause);
        controller().setMode(LevelCleared);
    }
    co_await until([=] { return controller().isLanded() || skipped(); });
    if (!skipped()) co_await seconds(0.5);
    if (won) {
        MiniGame::state().isWon = false;
        LevelBooking::bookMiniGame();
    }
    if (MiniGameScene* game = MiniGameScene::current.get()) game->playedOut(won);
    if (!won) co_return;

    constexpr int bonus = 100000;
    constexpr float aside = 16, time = 0.5f;
    co_await until([] { return MiniGame::state().sheepIsSafe; });
    controller().tally.addScore(bonus);
    if (Header* header = Header::current.get()) header->hideTopBar();
    controller().ending.fadeMusic();
    if (Camera* camera = Camera::main())
        co_await moveTo(camera->object(), Vec2{aside, camera->object().position().y}, time);
    controller().setMode(LevelCleared);
    moveBackgroundOut();
}

// The player may skip the bonus.
void GameLevelController::showQuickEnd() const {
    const PlayScene* scene = PlayScene::instance();
    Object* button = scene ? scene->quickEnd.get() : nullptr;
    if (!button) return;
    button->setActive(true);
    Object* image = button->child("Image");
    if (!image) return;
    const bool covered = (!liveBoard().isTall() && liveBoard().rows > 9) || liveLevel().showsBanner;
    image->setActive(!covered);
    if (auto* place = image->get<LayoutRect>())
        place->setAnchors({0.5f, heightOfSkip()}, {0.5f, heightOfSkip()});
}

// --- the bonus ---

Sequence GameLevelController::movesToPowerUps() {
    constexpr int bonus = 500, highestCombo = 7;
    int combo = 0;
    while (run().movesLeft >= 1) {
        const LifeRef<Jewel> chosen = liveBoard().randomPlainJewel();
        if (!chosen) {
            if (controller().isLanded() && !liveBoard().randomPowerUpJewel()) break;
            co_await start(firePowerUps(0));
            if (liveBoard().randomPowerUpJewel()) break;  // it can't go off
            co_await nextFrame();
            continue;
        }
        run().movesLeft = run().movesLeft - 1;
        if (HeaderMoves* moves = HeaderMoves::current.get()) moves->showShot();
        const Vec3 place = chosen->object().position();
        start(showShootingEffect(chosen));
        co_await seconds(0.1);
        // It may have been cleared meanwhile; the move counts all the same.
        if (chosen) {
            const auto kind = PowerUpType(Random::shared().range(1, 3));
            Jewel& made = makePowerUp(*chosen, kind);
            if (isGoldRewardLevel()) owePowerUp(made, PowerUpKind::of(made.powerUp()).coins);
        }
        combo = std::min(combo + 1, highestCombo);
        BoardEffects::soundCombo(combo);
        addBonus(bonus, place);
        co_await nextFrame();
    }
}

Sequence GameLevelController::timeToBombs() {
    constexpr int secondsEach = 2, bonus = 100;
    while (run().secondsLeft >= 1 && !controller().ending.skipsBonus) {
        co_await until([] { return controller().isLanded() || controller().ending.skipsBonus; });
        const LifeRef<Jewel> chosen = liveBoard().randomPlainJewel();
        if (!chosen) {
            if (!liveBoard().randomPowerUpJewel()) break;
            co_await start(firePowerUps(0));
            if (liveBoard().randomPowerUpJewel()) break;  // it can't go off
            continue;
        }
        controller().tally.setTime(float(int(run().secondsLeft) - secondsEach));
        Jewel& made = makePowerUp(*chosen, PowerUpType::bomb);
        if (isGoldRewardLevel()) owePowerUp(made, 1);
        addBonus(bonus, made.object().position());
        co_await seconds(0.1);
        co_await nextFrame();
    }
    // Skipped seconds count, too.
    if (!controller().ending.skipsBonus) co_return;
    const int skipped = (int(run().secondsLeft) + 1) / secondsEach;
    if (isGoldRewardLevel()) goldOwed_ += skipped;
    controller().tally.addScore(skipped * bonus);
}

// Until none is left. One that can't go off doesn't hold the end up.
Sequence GameLevelController::firePowerUps(float pause, int mostShots) {
    for (int shot = 0; shot < mostShots && !controller().ending.skipsBonus; ++shot) {
        Jewel* jewel = liveBoard().randomPowerUpJewel();
        if (!jewel) co_return;
        controller().setIsLanded(false);
        jewel->onHit(JewelHit());
        if (pause > 0)
            co_await seconds(pause);
        else
            co_await nextFrame();
    }
}

// What the cascades make of the falling pieces goes off as well, as long as that doesn't take for ever.
Sequence GameLevelController::fireworks() {
    const struct {
        int mostShots;
        double pause;
    } rounds[] = {{300, 1.2}, {10, 0.5}, {10, 0.5}};
    for (const auto& [mostShots, pause] : rounds) {
        if (controller().ending.skipsBonus) co_return;
        controller().setMode(ShowTime);
        co_await start(firePowerUps(0.15f, mostShots));
        controller().setMode(LevelCleared);
        if (!controller().ending.skipsBonus) co_await seconds(pause);
        co_await start(lastCascade());
        if (!liveBoard().randomPowerUpJewel()) co_return;
    }
}

// The board doesn't leave in the middle of a match. Nor does it wait for each that may follow.
Sequence GameLevelController::lastCascade() const {
    constexpr double patience = 0.5, longest = 2.5;
    const double began = gameClock().now();
    co_await until([began] {
        const double passed = gameClock().now() - began;
        const bool rests =
            controller().isSettled() && (passed >= patience || liveBoard().findBestMatch(0, 0)->length == 0);
        return rests || controller().ending.skipsBonus || passed >= longest;
    });
}

Jewel& GameLevelController::makePowerUp(Jewel& piece, PowerUpType kind) {
    bool& across = controller().ending.lastBonusLineWasHorizontal;
    across = !across;
    Jewel* other = piece.setPowerUp(kind, across, {.spawn = true});
    return other ? *other : piece;
}

// It brings its coins when it goes off, or at once when the player skips the bonus.
void GameLevelController::owePowerUp(Jewel& piece, int coins) {
    goldOwed_ += coins;
    piece.onceDestroyed([self = Ref<GameLevelController>(this), piece = &piece, coins] {
        if (!self || self->goldOwed_ < coins) return;
        self->goldOwed_ -= coins;
        self->goldFlights_.push_back(self->start(self->flyGold(piece->object().position(), coins)));
    });
}

Sequence GameLevelController::flyGold(Vec3 from, int coins) {
    const Header* header = Header::current.get();
    const Vec3 to = header ? header->goldPosition() : from;
    for (int i = 0; i < coins; ++i) {
        goldFlights_.push_back(start(flyCoin(from, to, from + coinBends[i])));
        co_await nextFrame();
    }
}

Sequence GameLevelController::flyCoin(Vec3 from, Vec3 to, Vec3 bend) {
    GameEvents& events = GameEvents::instance();
    co_await events.start(events.flyCoin(from, to, bend));
    ++liveLevel().run.gold;
}

// From the counter of moves to the piece that one of them changes.
Sequence GameLevelController::showShootingEffect(LifeRef<Jewel> piece) const {
    co_await nextFrame();
    const HeaderMoves* moves = HeaderMoves::current.get();
    const Ref<Object> shot = AssetPool::instance().take("endShootingEffect", true);
    if (!shot || !piece || !moves || !moves->moveText()) co_return;
    const Vec3 from = moves->moveText()->object().position(), to = piece->object().position();
    shot->setPosition({from.x, from.y});
    shot->setRotation(float(std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi) - 90);
    shot->setActive(true);
    co_await moveTo(*shot, to.xy(), 0.2f).ease(Ease::linear);
}

void GameLevelController::endQuickly(int score) {
    if (controller().ending.skipsBonus) return;
    movesSkipped_ = run().movesLeft;
    controller().tally.setMoves(0);
    controller().tally.addScore(score);
}

// --- the end ---

void GameLevelController::moveBarsOut() {
    if (Header* header = Header::current.get()) header->moveOut();
}

void GameLevelController::lose() {
    GameEvents::openLevelEndWindow();
    EventSystem::instance().callLater([self = Ref<GameLevelController>(this)] {
        if (self) self->start(self->endLevel());
    });
}

// A small game just ends.
void GameLevelController::offerMoves(const Callback& answered) {
    if (HeaderMoves* moves = HeaderMoves::current.get()) moves->mourn();
    if (MiniGame::isPlaying())
        start(endMiniGame(false));
    else if (MidLevelWindows* windows = MidLevelWindows::current.get())
        windows->start(windows->offerMoves(answered));
}

void GameLevelController::moveBackgroundOut() { start(backgroundMovesOut()); }

Sequence GameLevelController::backgroundMovesOut() {
    constexpr std::string_view clip = "GameBG_Out";
    GameEvents::openLevelEndWindow();
    ClipPlayer* player = gameBackground_ ? gameBackground_->get<ClipPlayer>() : nullptr;
    if (player && player->has(clip)) {
        player->play(clip);
        co_await seconds(player->length(clip));
    }
    start(endLevel());
}

Sequence GameLevelController::endLevel() {
    const bool won = controller().mode() == LevelCleared;
    const auto advert = won ? LevelEndAds::interstitialAfterWin() : LevelEndAds::interstitialAfterLoss();
    if (won) {
        LevelBooking::bookWonLevel();
    } else {
        LevelBooking::bookLostLevel();
    }
    TodaysTasks::instance().bookCounted();
    ++HelpTurns::instance().levelsEnded;
    LevelSaver::instance().forgetSave();

    if (advert == LevelEndAds::AdKind::normal && !engine::AutoTest::testing) {
        interstitialsShowing_ = true;
        if (Ads::current) Ads::current->showInterstitial(true);
        co_await until([this] { return !interstitialsShowing_; });
    }
    if (LevelEndWindow* window = LevelEndWindow::current.get()) window->open(advert);
}

}  // namespace game
