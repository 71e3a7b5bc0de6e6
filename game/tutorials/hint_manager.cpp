#include "game/tutorials/hint_manager.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/hud/booster_bar.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/tutorials/hint_hand.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::Kw_Jewel;
using engine::KwMapData;
using engine::KwVector2Int;
using engine::Payload;

DESCRIBE(HintManager) {
    using C = HintManager;
    c.field("MaskBg", &C::MaskBg_).field("HintMessagesObj", &C::HintMessagesObj_);
    c.field("GuideInfoText", &C::GuideInfoText_).field("GuidePicture", &C::GuidePicture_);
    c.field("SkipBtn", &C::SkipBtn_).field("SkipMaxBtn", &C::SkipMaxBtn_);
    c.operation("Close_Guide", &C::Close_Guide).operation("Close_GuideMax", &C::Close_GuideMax);
}

const engine::EventTable<HintManager> HintManager::events = {
    {"EVENT_HINTMAN_SHOWNEXTOK", [](HintManager& manager, const Payload&) { manager.ShowNextOk(); }},
};

void HintManager::onCreate() {
    events.registerFor(*this);
    if (FireBaseABVersion::GetABValue(FireBaseABVersion::SHOW_GUIDE_CHARACTER) == 0) return;
    GuidePicture_->setActive(true);  // and the words make room for it
    LayoutRect& words = *GuideInfoText_->object().rect();
    const Vec2 room{GuidePicture_->rect()->width() / 2, 0};
    words.setSizeDelta(words.sizeDelta() - room);
    words.setAnchoredPosition(words.anchoredPosition() + room / 2);
}

void HintManager::onEnable() {
    current = this;
    HintHand::tutorial = this;
    KwMapData::Instance().hintManagerVisiable = true;
}

void HintManager::onStart() {
    if (!GameManager::current) {
        start(ShowHint_PreItem1());
        return;
    }
    const bool secondForm = engine::VavaraZodadaData::Instance().ABTEST_LEVEL_currentValue != 0;
    lesson_ = lessonOf(engine::KwGameData::CurrentLevel, secondForm);
    teaching_ = lesson_ ? start(teach(*lesson_)) : start(ExitHint());
}

void HintManager::onDisable() { KwMapData::Instance().hintManagerVisiable = false; }

void HintManager::onDestroy() {
    events.unregisterFor(*this);
    spotlight_.clear();
}

bool HintManager::IsMoveValid(const Kw_Jewel& target, const Kw_Jewel* destination) {
    if (!asked_ || asked_->ask != (destination ? Ask::swap : Ask::tap)) return false;
    const std::vector<KwVector2Int>& cells = asked_->cells;
    const KwVector2Int from = target.GetCurPos(), to = destination ? destination->GetCurPos() : from;
    const bool taught = destination
                            ? (from == cells[0] && to == cells[1]) || (from == cells[1] && to == cells[0])
                            : from == cells[0];
    if (taught) ShowNextOk();
    return taught;
}

// Nothing moves any more. Obstacles take their turn when the lesson has ended.
bool HintManager::rests() { return GameManager::current->isSettled(); }

Sequence HintManager::teach(const Lesson& lesson) {
    const auto report = [&lesson](int step) {
        if (lesson.reported)
            FireBaseWarp::FireBaseLogEvent(FireBaseWarp::LEVEL_ACTION_GUIDE, lesson.level, step);
    };
    int number = 0;
    float pause = 0;
    for (const LessonStep& step : lesson.steps) {
        report(++number);
        if (!show(step)) {
            logWarning("The lesson of level ", lesson.level, " ends: what step ", number,
                       " shows isn't there");
            break;
        }
        float time = 0;
        while (asked_ && (step.limit == 0 || time < step.limit)) {
            co_await nextFrame();
            time += float(frameTime);
        }
        asked_ = nullptr;
        hide();
        pause = step.pause;
        if (&step == &lesson.steps.back()) break;
        if (pause > 0) co_await seconds(pause);
        co_await until(&rests);
    }
    report(number + 1);
    start(ExitHint(pause));
}

bool HintManager::show(const LessonStep& step) {
    spotlight_.clear();
    if (step.ask == Ask::choose ? !pointAtBooster(step.booster) : !pointAtCells(step)) return false;
    if (step.showsTargets) HighLight_LevelTarget(true);
    GrayAll(step.canSkip);
    ShowHintMessage(step);
    asked_ = &step;
    return true;
}

void HintManager::hide() {
    HighLight_LevelTarget(false);
    UnGrayAll();
}

void HintManager::Close_Guide() {
    if (!SkipBtn_->active()) return;
    teaching_.stop();
    asked_ = nullptr;
    hide();
    if (BoosterBar::current) {
        BoosterBar::current->AllowedBooster.clear();
        BoosterBar::current->CancelBoosters();
    }
    FireBaseWarp::LevelOperation(engine::KwGameData::CurrentLevel, "skipG");
    start(ExitHint());
}

// The level is the player's as soon as the board rests.
Sequence HintManager::ExitHint(float pause) {
    constexpr float fade = 0.3f;
    co_await seconds(std::max(fade, pause));
    co_await until(&rests);
    GameManager& controller = *GameManager::current;
    KwMapData::Instance().hintManagerVisiable = false;
    controller.setGameMode(engine::GameEnum::GameModes::Play);
    destroy(&object());
    if (controller.IsLevelCompleted()) co_return;
    if (lesson_ && lesson_->hintAfter) controller.ShowHintIn();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_START_AUTO_PROCESSCO");
}

}  // namespace game
