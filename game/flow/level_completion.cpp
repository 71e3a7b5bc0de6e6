// A won level to its end: the message, the bonus (moves and seconds left over become power-ups, and all of
// them go off), the way out, the booking, and what comes after.
#include <cmath>

#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "engine/level/play_new_scene_objs.h"
#include "engine/level/robots.h"
#include "game/ads/game_func.h"
#include "game/config/config_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/home/game_event_process.h"
#include "game/hud/header.h"
#include "game/hud/header_moves.h"
#include "game/hud/header_score.h"
#include "game/hud/header_timer.h"
#include "game/hud/message_feedback.h"
#include "game/online/fire_base_warp.h"
#include "game/player/level_handle.h"
#include "game/player/level_look.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/random.h"
#include "platform/drawing/screen.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/layout_rect.h"

namespace game {

using namespace engine;
using enum GameEnum::GameModes;
using GameEnum::powerUpType;

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
GameManager& controller() { return *GameManager::current; }
Level& level() { return *GameManager::current->level; }

// How many coins a bonus power-up brings, and how they swing out on their way.
int coinsOf(powerUpType kind) {
    switch (kind) {
        case powerUpType::LINE:
        case powerUpType::MISSILE:
            return 1;
        case powerUpType::BOMB:
            return 2;
        case powerUpType::WIND_MILL:
            return 3;
        default:
            return 0;
    }
}
constexpr Vec3 coinBends[] = {{-2, -2}, {2, -2}, {0, -4}};

// As a share of the view's height: above the bottom bar, below the board.
float heightOfSkip() {
    struct Heights {
        float usual, slim;
    };
    const Heights heights = level().Rows <= 6   ? Heights{0.182f, 0.196f}
                            : level().Rows == 7 ? Heights{0.19f, 0.201f}
                                                : Heights{0.172f, 0.185f};
    const Vec2 screen = Screen::shared().size();
    return screen.y < 2 * screen.x ? heights.usual : heights.slim;
}

}  // namespace

bool GameManagerSplit::isGoldRewardLevel() {
    return VavaraZodadaData::Instance().isLoopLevel() || RozozaDoriData::Instance().IsNewNormalLevel() ||
           isGoldLevel() || MiniGamesConfig::IsGamesLevel;
}

Sequence GameManagerSplit::OnLevelCompleted() {
    goldOwed_ = 0;
    co_await until([] { return !MessageFeedback::current || !MessageFeedback::current->showing(); });
    if (MiniGamesConfig::IsGamesLevel) {
        co_await start(endMiniGame(true));
        co_return;
    }
    co_await start(showLevelCleared());
    showQuickEnd(!isGoldLevel());
    if (isGoldRewardLevel()) bus().PushEvent("LEVELCOMPLETE_CHANGETARGETTO_GOLD");
    if (isGoldLevel()) {
        const int gold = KwMapData::Instance().targetInfoDict[GameEnum::TargetType::Gold].currentNum;
        bus().PushSynchronizationEvent("LEVELCOMPLETE_TARGET_GOLD_ADD_NUM", gold);
        ConfigManager::Instance().constructAwardConfMan.SaveGetConAward();
    }

    if (level().MaxMoves > 0) co_await start(movesToPowerUps());
    if (level().TimeLimit > 0) co_await start(timeToBombs());
    if (!controller().IsQuickEnd) {
        co_await start(fireworks());
    }
    if (controller().IsQuickEnd && isGoldRewardLevel()) {
        const HeaderMoves* moves = HeaderMoves::current.get();
        const double left = moves ? moves->moveCountBeforeQuickEnd : 0;
        const int gold = RozozaDoriData::Instance().levelGold + int(std::nearbyint(left * 1.5));
        bus().PushSynchronizationEvent("LEVELCOMPLETE_TARGET_GOLD_ADD_NUM",
                                       gold + std::exchange(goldOwed_, 0));
    }
    // The level is booked with all its coins.
    co_await until([this] { return std::ranges::none_of(goldFlights_, &SequenceHandle::running); });
    bus().PushEvent("EVENT_HEADER_SLIDEOUT");
    controller().SlideOut();
    co_await until([] { return !controller().shoudSlideOut; });
    KwMapData::Instance().allowMove = false;
}

Sequence GameManagerSplit::showLevelCleared() {
    bus().PushEvent("CHANGE_TOPVIEW_SORTLAYER", "UILayer", -5);
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    const Ref<Object> message = scene ? scene->LevelClearedMessageObj : Ref<Object>();
    if (message) message->setActive(true);
    FireBaseWarp::LevelOperation(KwGameData::CurrentLevel, "comp");
    playSound("MenuOpen2Click");
    playSound("BlastTimeSound");
    co_await until([message] { return !message || !message->activeInTree(); });
    bus().PushEvent("CHANGE_TOPVIEW_SORTLAYER", "Cage", -5);
}

// Its power-ups go off, and whoever began it goes on from there.
Sequence GameManagerSplit::endMiniGame(bool won) {
    constexpr float pause = 0.08f;
    const auto skipped = [] { return controller().IsQuickEnd; };
    if (!skipped()) {
        controller().setGameMode(ShowTime);
        co_await start(firePowerUps(controller().BounceWaitTime + pause));
        co_await seconds(pause);
        controller().setGameMode(LevelCleared);
    }
    co_await until([=] { return controller().IsLanded() || skipped(); });
    if (!skipped()) co_await seconds(0.5);
    if (won) {
        MiniGamesConfig::IsEndGame = AutoTestRobot::isMiniGame = false;
        LevelHandle::BookMiniGame();
    }
    bus().PushEvent("EVENT_MINIGAMESENDPLAY");
}

// The player may skip the bonus.
void GameManagerSplit::showQuickEnd(bool shown) const {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    Object* button = scene ? scene->quickEnd.get() : nullptr;
    if (!button) return;
    button->setActive(shown);
    Object* image = button->child("Image");
    if (!image) return;
    const bool covered =
        (!level().IsMulDisplay() && level().Rows > 9) || KwMapData::Instance().isShowBannerInLevel;
    image->setActive(!covered);
    if (auto* place = image->get<LayoutRect>())
        place->setAnchors({0.5f, heightOfSkip()}, {0.5f, heightOfSkip()});
}

// --- the bonus ---

Sequence GameManagerSplit::movesToPowerUps() {
    constexpr int bonus = 500, highestCombo = 7;
    const Ref<HeaderMoves> moves = HeaderMoves::current;
    int combo = 0;
    while (moves && moves->GetMovesLeft() >= 1) {
        const LifeRef<Kw_Jewel> chosen = level().GetRandomNonePowerUpJewel();
        if (!chosen) {
            if (controller().IsLanded() && !level().GetRandomPowerUpJewel()) break;
            co_await start(firePowerUps(0));
            if (level().GetRandomPowerUpJewel()) break;  // it can't go off
            co_await nextFrame();
            continue;
        }
        moves->OnMove(true);
        const Vec3 place = chosen->object().position();
        start(ShowShootingEffect(chosen));
        co_await seconds(0.1);
        // It may have been cleared meanwhile; the move counts all the same.
        if (chosen) {
            const auto kind = powerUpType(Random::shared().range(1, 3));
            Kw_Jewel& made = makePowerUp(*chosen, kind);
            if (isGoldRewardLevel()) owePowerUp(made, coinsOf(made.powerUpType()));
        }
        combo = std::min(combo + 1, highestCombo);
        bus().PushSynchronizationEvent("EVENT_AUDIO_JEWEL_COMBO", combo);
        if (HeaderScore::current) HeaderScore::current->AddBonus(bonus, place);
        co_await nextFrame();
    }
}

Sequence GameManagerSplit::timeToBombs() {
    constexpr int secondsEach = 2, bonus = 100;
    const Ref<HeaderTimer> timer = HeaderTimer::current;
    while (timer && timer->GetSecondsLeft() >= 1 && !controller().IsQuickEnd) {
        co_await until([] { return controller().IsLanded() || controller().IsQuickEnd; });
        const LifeRef<Kw_Jewel> chosen = level().GetRandomNonePowerUpJewel();
        if (!chosen) {
            if (!level().GetRandomPowerUpJewel()) break;
            co_await start(firePowerUps(0));
            if (level().GetRandomPowerUpJewel()) break;  // it can't go off
            continue;
        }
        timer->SetTime(float(timer->GetSecondsLeft() - secondsEach));
        Kw_Jewel& made = makePowerUp(*chosen, powerUpType::BOMB);
        if (isGoldRewardLevel()) owePowerUp(made, 1);
        if (HeaderScore::current) HeaderScore::current->AddBonus(bonus, made.object().position());
        co_await seconds(0.1);
        co_await nextFrame();
    }
    // Skipped seconds count, too.
    if (!controller().IsQuickEnd || !timer) co_return;
    const int skipped = (timer->GetSecondsLeft() + 1) / secondsEach;
    if (isGoldRewardLevel()) goldOwed_ += skipped;
    if (HeaderScore::current) HeaderScore::current->AddScoreEnd(skipped * bonus);
}

// Until none is left. One that can't go off doesn't hold the end up.
Sequence GameManagerSplit::firePowerUps(float pause, int mostShots) {
    for (int shot = 0; shot < mostShots && !controller().IsQuickEnd; ++shot) {
        Kw_Jewel* jewel = level().GetRandomPowerUpJewel();
        if (!jewel) co_return;
        controller().setIsLanded(false);
        jewel->OnHit(JewelHit());
        if (pause > 0)
            co_await seconds(pause);
        else
            co_await nextFrame();
    }
}

// What the cascades make of the falling pieces goes off as well, as long as that doesn't take for ever.
Sequence GameManagerSplit::fireworks() {
    const struct {
        int mostShots;
        double pause;
    } rounds[] = {{300, 1.2}, {10, 0.5}, {10, 0.5}};
    for (const auto& [mostShots, pause] : rounds) {
        if (controller().IsQuickEnd) co_return;
        controller().setGameMode(ShowTime);
        co_await start(firePowerUps(0.15f, mostShots));
        controller().setGameMode(LevelCleared);
        if (!controller().IsQuickEnd) co_await seconds(pause);
        co_await start(lastCascade());
        if (!level().GetRandomPowerUpJewel()) co_return;
    }
}

// The board doesn't leave in the middle of a match. Nor does it wait for each that may follow.
Sequence GameManagerSplit::lastCascade() const {
    constexpr double patience = 0.5, longest = 2.5;
    const double began = gameClock().now();
    co_await until([began] {
        const double passed = gameClock().now() - began;
        const bool rests =
            controller().isSettled() && (passed >= patience || level().FindBestMatch(0, 0)->length == 0);
        return rests || controller().IsQuickEnd || passed >= longest;
    });
}

Kw_Jewel& GameManagerSplit::makePowerUp(Kw_Jewel& piece, powerUpType kind) {
    bool& across = controller().LastSilverVertical;
    across = !across;
    Kw_Jewel* other = piece.SetPowerUp(int(kind), across, {.spawn = true});
    return other ? *other : piece;
}

// It brings its coins when it goes off, or at once when the player skips the bonus.
void GameManagerSplit::owePowerUp(Kw_Jewel& piece, int coins) {
    goldOwed_ += coins;
    piece.JewelBeDestroyEvent.push_back([self = Ref<GameManagerSplit>(this), piece = &piece, coins] {
        if (!self || self->goldOwed_ < coins) return;
        self->goldOwed_ -= coins;
        self->goldFlights_.push_back(self->start(self->flyGold(piece->object().position(), coins)));
    });
}

Sequence GameManagerSplit::flyGold(Vec3 from, int coins) {
    const Header* header = Header::current.get();
    const Vec3 to = header ? header->goldPosition() : from;
    for (int i = 0; i < coins; ++i) {
        goldFlights_.push_back(start(flyCoin(from, to, from + coinBends[i])));
        co_await nextFrame();
    }
}

Sequence GameManagerSplit::flyCoin(Vec3 from, Vec3 to, Vec3 bend) {
    GameEventProcess& events = GameEventProcess::Instance();
    co_await events.start(events.flyCoin(from, to, bend));
    bus().PushEvent("LEVELCOMPLETE_TARGET_GOLD_ADD");
}

// From the counter of moves to the piece that one of them changes.
Sequence GameManagerSplit::ShowShootingEffect(LifeRef<Kw_Jewel> piece) const {
    co_await nextFrame();
    const HeaderMoves* moves = HeaderMoves::current.get();
    const Ref<Object> shot = EngineAssetManager::Instance().GetGameObject("endShootingEffect", true);
    if (!shot || !piece || !moves || !moves->moveText()) co_return;
    const Vec3 from = moves->moveText()->object().position(), to = piece->object().position();
    shot->setPosition({from.x, from.y});
    shot->setRotation(float(std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi) - 90);
    shot->setActive(true);
    co_await moveTo(*shot, to.xy(), 0.2f).ease(Ease::linear);
}

void GameManagerSplit::QuickEndProcess(int score) {
    if (controller().IsQuickEnd) return;
    if (HeaderMoves* moves = HeaderMoves::current.get()) {
        moves->moveCountBeforeQuickEnd = moves->MoveCount();
        moves->SetMoves(0);
    }
    if (HeaderScore* counter = HeaderScore::current.get()) counter->AddScoreEnd(score);
}

// --- the end ---

Sequence GameManagerSplit::BackGroundMoveOut() {
    constexpr std::string_view clip = "GameBG_Out";
    GameEventProcess::OpenLevelEndDlg();
    ClipPlayer* player = GameBackground_ ? GameBackground_->get<ClipPlayer>() : nullptr;
    if (player && player->has(clip)) {
        player->play(clip);
        co_await seconds(player->length(clip));
    }
    bus().PushSynchronizationEvent("EVENT_LEVEL_END", ValueList{});
}

Sequence GameManagerSplit::LevelEndEventProcess() {
    const bool won = controller().GameMode() == LevelCleared;
    const auto advert =
        won ? GameFunc::CheckInterstitialsWhenSuc() : GameFunc::CheckInterstitialsWhenFailed();
    if (won) {
        LevelHandle::UpdateDataWhenLevelComplete();
    } else {
        LevelHandle::UpdateDataWhenLevelFailed();
    }
    RozozaDoriData::Instance().AddTasksWithQuit();
    ++ConfigManager::Instance().levelFuuuConfMan.passLevelCount;
    LevelSaveDataHandler::Instance().DeleteSaveFile();

    if (advert == GameFunc::interstitialsType::normal && !engine::AutoTestRobot::testing) {
        interstitials_showing_ = true;
        bus().PushSynchronizationEvent("EVENT_SHOW_INTERSTITIALS", ValueList{});
        co_await until([this] { return !interstitials_showing_; });
    }
    bus().PushSynchronizationEvent("EVENT_OPEN_LEVEL_END_DLG", advert);
}

}  // namespace game
