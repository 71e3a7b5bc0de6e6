#include "game/hud/header_moves.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/text_codec.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/hooks.h"
#include "game/player/mini_games_config.h"
#include "game/player/rozoza_dori_data.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::Payload;
using engine::GameEnum::propsType;
using engine::TnUtil::DecryptInt;
using engine::TnUtil::EncryptInt;
using enum engine::GameEnum::GameModes;

namespace {

const Hooks::Fill counter(Hooks::levelCounter, [](propsType good) -> Object* {
    const HeaderMoves* moves = HeaderMoves::current.get();
    return moves && moves->acting() && HeaderMoves::movesOf(good) > 0 ? &moves->object() : nullptr;
});
const Hooks::Fill adding(Hooks::addToLevel, [](propsType good, int count) {
    if (HeaderMoves* moves = HeaderMoves::current.get()) moves->AddMoveByProps(good, count);
});

constexpr int few = 5;  // moves left

}  // namespace

DESCRIBE(HeaderMoves) {
    using C = HeaderMoves;
    c.field("MovesAddWaitTime", &C::MovesAddWaitTime_).field("moveText", &C::moveText_);
    c.field("change", &C::change_).field("enough", &C::enough_).field("scarce", &C::scarce_);
    c.field("ShootingEffect", &C::ShootingEffect_).field("dogAnimator", &C::dogAnimator_);
    c.field("MoveBg", &C::MoveBg_);
}

const engine::EventTable<HeaderMoves> HeaderMoves::events = {
    {"EVENT_HEADERMOVE_ONMOVE", [](HeaderMoves& m, const Payload&) { m.OnMove(false); }},
    {"EVENT_HEADERMOVE_SETMOVE", [](HeaderMoves& m, const Payload& p) { m.SetMoves(p[0].asInt()); }},
    {"EVENT_PROCESS_LEVELCOMPLETE",
     [](HeaderMoves& m, const Payload&) {
         if (m.dogAnimator_) m.dogAnimator_->setTrigger("Win");
     }},
    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](HeaderMoves& m, const Payload&) {
         if (m.dogAnimator_) m.dogAnimator_->setTrigger("Lost");
     }},
};

void HeaderMoves::onCreate() {
    events.registerFor(*this);
    current = this;
}

void HeaderMoves::onEnable() {
    Buy_addMoveCount_RECORD = 0;
    if (!MiniGamesConfig::IsGamesLevel) return;
    // The small game stands where the number does.
    if (MoveBg_) MoveBg_->setActive(false);
    if (Object* game = engine::EngineAssetManager::Instance().GetGameObject("MiniGamesBg", false)) {
        game->setParent(object().parent(), Keep::localPlacement);
        game->setActive(true);
    }
}

void HeaderMoves::onDestroy() { events.unregisterFor(*this); }

void HeaderMoves::setMoveCount(int count) {
    moveCount_ = count;
    KwMapData::Instance().moveCount = count;
}

void HeaderMoves::set(int count) {
    setMoveCount(count);
    moveCountRef_ = EncryptInt(count);
}

void HeaderMoves::setAndShow(int count) {
    set(count);
    ShowMoves(count);
}

int HeaderMoves::GetMovesLeft() const { return DecryptInt(moveCountRef_, 0); }

void HeaderMoves::ShowMoves(int newMoves) {
    const int shown = std::max(newMoves, 0);
    if (dogAnimator_) dogAnimator_->setInt("Moves", shown);
    if (shown != moveCount_) EventSystem::Instance().PushEvent("EVENT_ON_MOVE_CHANGED", shown);
    set(shown);
    if (newMoves < 1 && GameManager::current) GameManager::current->IsLevelCompleted();
    if (!moveText_ || moveText_->text() == std::to_string(shown)) return;
    moveText_->setText(std::to_string(shown));
    moveText_->color = shown > few ? enough_ : scarce_;
    if (change_) change_->play("Change");
}

void HeaderMoves::OnMove(bool showEffect) {
    GameManager* controller = GameManager::current.get();
    const auto cleared = [] { return KwMapData::Instance().gameMode() == LevelCleared; };
    if (controller && !cleared()) ++controller->UseStepNum;
    setMoveCount(GetMovesLeft());
    ShowMoves(moveCount_ - 1);

    const engine::PlayNewSceneObjs* scene = engine::PlayNewSceneObjs::instance();
    if (moveCount_ == few && !showEffect && scene && scene->moveNotEnough) {
        scene->moveNotEnough->setActive(true);
        engine::playSound("FewMovesSound");
    }
    if (!cleared()) EventSystem::Instance().PushSynchronizationEvent("EVENT_PROCESS_AFTER_MOVE", ValueList{});
    if (showEffect && ShootingEffect_) {
        ShootingEffect_->setActive(false);
        ShootingEffect_->setActive(true);
    }
}

void HeaderMoves::SetMoves(int newMoves, int addMoves, bool WithAction) {
    if (!acting()) return;
    if (WithAction) {
        start(countUp(newMoves, addMoves));
    } else {
        setAndShow(newMoves);
    }
}

Sequence HeaderMoves::countUp(int from, int number) {
    const engine::PauseHold pause;
    co_await seconds(MovesAddWaitTime_);
    for (int i = 1; i <= number; ++i) {
        setAndShow(from + i);
        co_await seconds(0.1);
    }
}

void HeaderMoves::AddMoves(int addMoves) {
    if (!acting()) return;
    if (moveCount_ == 0) Buy_addMoveCount_RECORD += addMoves;
    setAndShow(moveCount_ + addMoves);
}

int HeaderMoves::movesOf(propsType good) {
    switch (good) {
        case propsType::threeMove:
            return 3;
        case propsType::fiveMove:
            return 5;
        case propsType::tenMove:
            return 10;
        case propsType::fifteenMove:
            return 15;
        case propsType::thirtyMove:
            return 30;
        default:
            return 0;
    }
}

void HeaderMoves::AddMoveByProps(propsType good, int count) {
    using engine::GameEnum::ConsumeType;
    AddMoves(movesOf(good) * count);
    // Moves that come for nothing in the first levels aren't worth a report.
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    if (player.openedLevel <= engine::Engine::Instance().engineConfig.GetInt("FreeGetMoveLevel")) return;
    const ConsumeType where = player.isTowerLevel()  ? ConsumeType::towerLevel
                              : player.isLoopLevel() ? ConsumeType::loopLevel
                                                     : ConsumeType::level;
    RozozaDoriData::Instance().SendUserConsumeDataToWeb(where, int(good), 1, false);
}

}  // namespace game
