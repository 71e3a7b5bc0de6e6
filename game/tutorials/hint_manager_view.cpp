// What a step of a lesson shows: the bright cells, the hand, the message.
#include <algorithm>

#include "engine/board/block.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/config/config_manager.h"
#include "game/hud/booster_bar.h"
#include "game/hud/header.h"
#include "game/tutorials/hint_hand.h"
#include "game/tutorials/hint_manager.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/image.h"
#include "platform/ui/layout_rect.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::KwVector2Int;

namespace {

constexpr Vec2 aboveTarget{0, 0.3f}, belowSlot{0, -0.8f};
constexpr float pointsDown = 180;

// The hand covers what it points at from there.
HintHand* raiseHand() {
    const engine::PlayNewSceneObjs* scene = engine::PlayNewSceneObjs::instance();
    if (!scene || !scene->HintHandObj) return nullptr;
    scene->HintHandObj->setActive(true);
    return HintHand::current.get();
}

void lowerHand() {
    const engine::PlayNewSceneObjs* scene = engine::PlayNewSceneObjs::instance();
    if (scene && scene->HintHandObj) scene->HintHandObj->setActive(false);
}

// The slots of the level's targets in the upper bar.
std::vector<Object*> targetSlots() {
    std::vector<Object*> slots;
    for (const auto& [type, target] : KwMapData::Instance().targetInfoDict) {
        const HeaderTarget* place = Header::current ? Header::current->GetHeaderTarget(type) : nullptr;
        if (place && place->topGo()) slots.push_back(place->topGo());
    }
    return slots;
}

// What the slots stand on.
Object& panelOf(Object& slot) {
    Object* panel = slot.parent();
    while (panel && !panel->get<Image>()) panel = panel->parent();
    return panel ? *panel : slot;
}

// Whether the board still answers to what the step asks for: new pieces may have disturbed it.
bool isPossible(engine::Level& level, const LessonStep& step) {
    if (step.ask != Ask::swap && step.ask != Ask::tap) return true;
    const KwVector2Int first = step.cells[0];
    const engine::Kw_Jewel* piece = level.GetJewel(first.x, first.y, true);
    if (piece && piece->PowerUp() > 0) return true;
    return step.ask == Ask::swap && std::ranges::any_of(level.GetHintList(), [&](const engine::Match& move) {
               return move.jewels[0]->GetCurPos() == first && move.jewels[1]->GetCurPos() == step.cells[1];
           });
}

}  // namespace

DESCRIBE(GuideVoice) {
    c.operation("StartVoice", &GuideVoice::StartVoice).operation("StopVoice", &GuideVoice::StopVoice);
}

void GuideVoice::StartVoice() { engine::playSound("GuideVoice", engine::SoundWay::solo); }
void GuideVoice::StopVoice() { engine::stopSound("GuideVoice"); }

bool HintManager::pointAtCells(const LessonStep& step) {
    std::vector<KwVector2Int> cells = cellsOf(step.shown);
    if (step.ask != Ask::gotIt) {
        engine::Level& level = *GameManager::current->level;
        if (!isPossible(level, step)) return false;
        engine::Match match;
        for (KwVector2Int cell : step.cells) {
            engine::Kw_Jewel* piece = level.GetJewel(cell.x, cell.y, true);
            const bool block = step.ask == Ask::use && level.GetBlockAtLocation(cell.x, cell.y);
            if (!piece && !block) return false;
            match.jewels.emplace_back(piece);
        }
        match.length = int(match.jewels.size());
        cells.insert(cells.end(), step.cells.begin(), step.cells.end());
        if (HintHand* hand = raiseHand()) {
            const Vec2 first{float(step.cells[0].x), float(step.cells[0].y)};
            if (step.ask == Ask::use)
                hand->ShowTap(first + aboveTarget, pointsDown, true);
            else
                hand->ShowHint(match, false, false, true);
        }
    }
    spotlight_.light(cells);
    return true;
}

bool HintManager::pointAtBooster(engine::GameEnum::propsType booster) {
    BoosterBar* bar = BoosterBar::current.get();
    const PropsIcon* icon = bar ? bar->GetBoosterDigitsButton(booster) : nullptr;
    if (!icon || icon->beLocked()) return false;
    bar->AllowedBooster = BoosterBar::nameOf(booster);
    spotlight_.light(icon->object());
    if (HintHand* hand = raiseHand())
        hand->ShowTap(icon->object().position().xy() + aboveTarget, pointsDown, true);
    return true;
}

void HintManager::HighLight_LevelTarget(bool shown) {
    const std::vector<Object*> slots = targetSlots();
    if (shown && !slots.empty()) spotlight_.light(panelOf(*slots[0]));
    for (Object* slot : slots) {
        if (auto* player = slot->get<ClipPlayer>()) {
            if (shown)
                player->play("TargetBigEffectLoop");
            else
                player->stop();
        }
    }
    HintHand* hand = shown && !slots.empty() ? raiseHand() : nullptr;
    if (hand) hand->ShowTap(slots[0]->position().xy() + belowSlot, 0, false);
}

void HintManager::GrayAll(bool canSkip) {
    SkipBtn_->setActive(canSkip);
    fadeMask(1);
}

void HintManager::UnGrayAll() {
    lowerHand();
    SkipBtn_->setActive(false);
    if (HintMessagesObj_->object().active()) HintMessagesObj_->play("HintMessagesObjHide");
    fadeMask(0);
}

void HintManager::fadeMask(float alpha) {
    constexpr float time = 0.3f;
    fading_.stop();
    fading_ = change(*MaskBg_, &OpacityGroup::alpha, alpha, time);
}

float placeMessage(float wished, Rect message, Rect shown, Rect screen) {
    constexpr float gap = 0.1f;
    const float below = shown.y - message.top() - gap, above = shown.top() - message.y + gap;
    if (wished <= below || wished >= above) return wished;
    const float lowest = screen.y - message.y, highest = screen.top() - message.top();
    const bool fitsBelow = below >= lowest, fitsAbove = above <= highest;
    if (fitsBelow != fitsAbove) return fitsBelow ? below : above;
    if (!fitsBelow) return wished;  // it hides something wherever it stands
    return wished - below < above - wished ? below : above;
}

void HintManager::ShowHintMessage(const LessonStep& step) {
    const GuideInfo* info = ConfigManager::Instance().guidedbConfMan.GetInfo(std::string(step.message));
    if (!info) return;
    GuideInfoText_->setText(info->InfoKey);
    SkipMaxBtn_->setActive(step.ask == Ask::gotIt);

    Object& box = HintMessagesObj_->object();
    box.setActive(true);
    const Camera* camera = Camera::main();
    const engine::Level* level = GameManager::current ? GameManager::current->getLevel() : nullptr;
    const float wished = camera->viewportToWorld({0, step.height}).y -
                         (level ? float(std::max(level->Columns, level->Rows)) / 10 : 0);
    const float middle = box.position().y;
    Rect size = boundsOf(box, box.rect()->rect());
    size.y -= middle;
    // The hand reaches below the piece that it lies on.
    constexpr float handLength = 1.2f;
    Rect shown = spotlight_.area();
    if (step.ask == Ask::swap || step.showsTargets) shown.y -= handLength, shown.h += handLength;
    const float place = spotlight_.empty() ? wished : placeMessage(wished, size, shown, camera->view());
    box.setPosition({box.position().x, place});
    HintMessagesObj_->play("HintMessagesObj");
    engine::playSound("DialogOpen");
}

}  // namespace game
