#include "game/obstacles/walkers/ele_jumper.h"

#include "engine/core/asset_pool.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/level_controller.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/turn_step.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;

DESCRIBE(EleJumper) {
    using C = EleJumper;
    c.field("effAnimation", &C::effAnimation_).field("jumperPictures", &C::jumperPictures_);
    c.field("jumperPictureSide", &C::jumperPictureSide_).field("jumperPictureBack", &C::jumperPictureBack_);
    c.field("jumperPictureFront", &C::jumperPictureFront_);
}

namespace {

const MissileKind missiles({ItemType::JUMPER}, &EleWalker::stepsLeft, MissileTier::walkers);
const RemainingWork work({ItemType::JUMPER},
                         [](const EleBase& one) { return EleWalker::stepsLeft(one) / 2; });

const TurnStep turn(
    TurnStep::Place::jumpers, [] { return EleWalker::anyCanStep(ItemType::JUMPER); },
    [](Component&) { return EleWalker::walkAll(ItemType::JUMPER); });

void showLine(const EleJumper& jumper) {
    LevelController::current->jumpLines().displayOneLine(jumper.lineIndex, jumper.lastLine());
}

const ElementEvents events = {
    // On a resumed level the lines aren't drawn yet.
    {"EVENT_INITIAL_COMPLETE",
     [](LevelEventProcess&, const Payload&) {
         for (const EleJumper* jumper : Elements::instance().all<EleJumper>(ItemType::JUMPER))
             showLine(*jumper);
     }},
};

}  // namespace

void EleJumper::onMade(const ItemConfig&, GameEnum::ItemType, int dynamicValue) { ownLine_ = dynamicValue; }

void EleJumper::onStart() {
    const Picture* shell = EleLineEnd::ofLine(jumperPictures_, lineIndex);
    if (!shell) return;
    for (const Ref<SpriteRenderer>& view : {jumperPictureSide_, jumperPictureBack_, jumperPictureFront_})
        if (view) view->picture = *shell;
}

void EleJumper::targetAndCount(int& targetNum, GameEnum::TargetType& targetType) const {
    targetNum = cellsToGo();
    targetType = GameEnum::TargetType::Jumper;
}

void EleJumper::feelHit() {
    if (animator_) animator_->setTrigger("hit");
    if (effAnimation_ && stepsToWalk() == 0) effAnimation_->play("Jumper_Hiteff_loop");
    playSound("snailHitSound");
}

void EleJumper::onHit(const BlockHit&) {
    if (!inView() || complete) return;
    feelHit();
    earnStep();
}

// It is lent a step, but only once in a move of the player: two that meet would push each other for ever.
void EleJumper::bump() {
    const int move = BoardState::instance().validMoveCount;
    if (std::exchange(bumpedInMove_, move) == move) return;
    feelHit();
    earnStep();
    walkOn();
}

void EleJumper::rest() {
    if (effAnimation_ && stepsToWalk() == 0) effAnimation_->play("Jumper_Hiteff_disp");
}

// Pieces that take several hits hold it up like obstacles.
bool EleJumper::isBlocked(Cell cell) const {
    if (EleWalker::isBlocked(cell)) return true;
    const Jewel* piece = level().jewelAt(cell.x, cell.y, true);
    return piece && !piece->isDestroyed && !piece->isFruit &&
           (piece->iceLevel() > 0 || (piece->isSpecial() && piece->hitPoints() > 0));
}

void EleJumper::strike(Cell cell) {
    if (EleWalker::isBlocked(cell))
        EleWalker::strike(cell);
    else
        LevelController::current->hitJewel(cell.x, cell.y);
}

Sequence EleJumper::enter(Cell cell) {
    LevelController& controller = *LevelController::current;
    Jewel* piece = level().jewelAt(cell.x, cell.y, true);
    showLine(*this);
    if (piece && piece->isFruit && !piece->isDestroyed) {
        co_await controller.start(controller.swapBlockAndJewel(this, piece, stepTime(), jumpMoveEase));
        co_return;
    }
    const bool leavesPowerUp = piece && piece->isMysteryBox;
    if (EleCoverBase* cover = BoardState::instance().coverAt(cell.x, cell.y)) cover->onHit(true);
    controller.hitJewel(cell.x, cell.y);
    AssetPool::instance().showEffect("snailTrail", object().position());
    co_await start(moveInto(cell, leavesPowerUp));
}

}  // namespace game
