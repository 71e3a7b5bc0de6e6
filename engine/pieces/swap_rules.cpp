#include "engine/pieces/swap_rules.h"

#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_messages.h"
#include "engine/level/parts/matches.h"
#include "engine/level/parts/swaps.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_up_pairs.h"
#include "engine/pieces/swap_lock.h"

namespace engine::SwapRules {

namespace {

LevelController& controller() { return *LevelController::current; }

bool leavesAt(const Jewel& piece) { return LevelGame::current().hasLeavesAt(piece.column, piece.row); }

bool isPlainLike(const Jewel& piece) {
    return piece.isPiece() && (!piece.hasPowerUp() || PowerUpKind::of(piece.powerUp()).isMark);
}
bool isColorBomb(const Jewel& piece) { return piece.powerUp() == Kind::colorBomb; }

// Of a colour bomb or a dye at the piece that it was swiped onto. A colour bomb knows its aim also when
// something has taken that piece since.
JewelHit shotAt(const Jewel& partner) {
    JewelHit hit;
    hit.target = &partner;
    if (partner.powerUp() != Kind::dye) hit.powerUp = partner.powerUp();
    hit.firedDirectly = true;
    hit.partnerColor = partner.color;
    return hit;
}

// Of a move that the player has paid for.
void process(const Match& match, bool again) {
    controller().start(controller().matches.clearInTurn(match, again, true));
}

float moveTime() { return moveSettings().swapTime() / 1.25f; }
float waitTime() { return Engine::instance().engineConfig.get("changeJewelWaitTime"); }

// The two change places and cells, the first one in front. When one is cleared on the way, the other slides
// back: something may have fallen into the free cell.
Sequence exchange(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    const Cell jewelCell = jewel->currentCell(), targetCell = target->currentCell();
    const Vec3 jewelPlace = jewel->object().position(), targetPlace = target->object().position();
    jewel->object().setPosition(Vec3(jewelPlace.xy(), 0));
    target->object().setPosition(Vec3(targetPlace.xy(), 0.5f));  // still in front of the ground
    jewel->look.bringToFront();
    target->look.sendBack();
    const TweenHandle jewelMove = platform::moveTo(jewel->object(), targetPlace.xy(), moveTime());
    const TweenHandle targetMove = platform::moveTo(target->object(), jewelPlace.xy(), moveTime());
    co_await seconds(waitTime() / 1.75f);
    co_await until([=] { return !jewelMove.running() && !targetMove.running(); });

    vibrate();
    const bool both = jewel && target;
    if (const LifeRef<Jewel> left = jewel ? jewel : target; !both && left) {
        const Vec2 back = (left == jewel ? jewelPlace : targetPlace).xy();
        co_await platform::moveTo(left->object(), back, moveTime());
    }
    const auto arrive = [](const LifeRef<Jewel>& piece, Vec3 place, Cell cell) {
        if (!piece) return;
        piece->look.sendBack();
        piece->look.resetScale();
        piece->object().setPosition(place);
        piece->setCell(cell.x, cell.y);
    };
    arrive(jewel, both ? targetPlace : jewelPlace, both ? targetCell : jewelCell);
    arrive(target, both ? jewelPlace : targetPlace, both ? jewelCell : targetCell);
}

// A power-up was swiped onto a piece: that one may match in its new cell, then the power-up goes off.
Sequence firePowerUp(LifeRef<Jewel> powerUp, LifeRef<Jewel> partner) {
    partner->fall.landed = true;
    const bool leaves = leavesAt(*powerUp), partnerLeaves = leavesAt(*partner);
    if (partnerLeaves && !leaves)
        LevelGame::current().spreadLeaves(true, powerUp->column, powerUp->row, false);
    if (partner->isPlainPiece()) {
        if (leaves && !partnerLeaves)
            LevelGame::current().spreadLeaves(true, partner->column, partner->row, false);
        const Match match = *liveBoard().bestMatchAt(partner->column, partner->row, partner->id, partner->id);
        if ((!isColorBomb(*powerUp) && powerUp->powerUp() != Kind::bomb) || match.powerUp != Kind::none)
            process(match, false);
    }
    JewelHit shot = shotAt(*partner);
    co_await nextFrame();
    if (!powerUp) co_return;  // its partner's match has fired it
    if (isColorBomb(*powerUp)) {
        shot.spreadsLeaves = partner && leavesAt(*partner);
        powerUp->onHit(shot);  // its move was counted before
    } else {
        controller().start(tapPowerUp(powerUp));
    }
}

// A colour bomb and another piece, perhaps a dye, have changed places. Their move was counted before they
// did: one fires also when something has taken the other on the way, and one that was hit itself has fired by
// that.
void fireColorBombs(LifeRef<Jewel> jewel, LifeRef<Jewel> target, const JewelHit& atJewel,
                    const JewelHit& atTarget) {
    const auto claim = [](const LifeRef<Jewel>& piece) {
        return isCleared(piece) ? 0 : piece->powerUp() == Kind::dye ? 2 : isColorBomb(*piece) ? 1 : 0;
    };
    const bool first = claim(jewel) > claim(target);
    const LifeRef<Jewel>&shooter = first ? jewel : target, &partner = first ? target : jewel;
    if (claim(shooter) == 0) return;
    if (!isCleared(partner) && isColorBomb(*shooter) && partner->powerUp() == Kind::none) {
        controller().start(firePowerUp(shooter, partner));
        return;
    }
    JewelHit shot = first ? atTarget : atJewel;
    shot.spreadsLeaves = partner ? standOnLeaves(*shooter, *partner) : leavesAt(*shooter);
    shooter->onHit(shot);
}

// Which of the two goes off when they have changed places; none: the swap needs a match.
Jewel* findPowerUp(Jewel& jewel, Jewel& target) {
    const auto goesOff = [](const Jewel& piece, const Jewel& partner) {
        return piece.canBeTapped() &&
               (isPlainLike(partner) || partner.canBeTapped() || (!partner.isPiece() && !isColorBomb(piece)));
    };
    return goesOff(jewel, target) ? &jewel : goesOff(target, jewel) ? &target : nullptr;
}

struct SwapMatches {
    Match best;                 // of the board
    std::vector<Match> others;  // of the two pieces, when the best one is without them
    bool holdsSwapped = false;
};

SwapMatches findMatches(const Jewel& jewel, const Jewel& target) {
    Board& board = liveBoard();
    SwapMatches found;
    found.best = *board.findBestMatch(jewel.id, target.id);
    found.holdsSwapped = found.best.holdsSwapped;
    for (const Jewel* piece : {&jewel, &target}) {
        const Match& own = *board.bestMatchAt(piece->column, piece->row, piece->id, piece->id);
        if (own.length == 0) continue;
        found.holdsSwapped = true;
        const bool makesPowerUp = own.powerUp != Kind::none;
        ++(makesPowerUp ? liveLevel().run.movesWithPowerUp : liveLevel().run.movesWithoutPowerUp);
        if (std::ranges::find(found.best.jewels, LifeRef<Jewel>(piece)) == found.best.jewels.end())
            found.others.push_back(own);
    }
    return found;
}

// False when the move isn't one, and the pieces have to go back.
bool useMatches(Jewel& jewel, Jewel& target, SwapLock& lock) {
    const bool dye = jewel.powerUp() == Kind::dye || target.powerUp() == Kind::dye;
    jewel.claims.swap = target.claims.swap = false;
    const SwapMatches matches = findMatches(jewel, target);
    const bool valid = matches.best.length > 0 && matches.holdsSwapped;
    if (dye ? !jewel.isPiece() || !target.isPiece() : !valid) {
        jewel.claims.swap = target.claims.swap = true;
        return false;
    }
    lock.release();
    jewel.fall.landed = target.fall.landed = true;
    controller().swaps.countMove();
    if (dye) {
        const bool first = jewel.powerUp() == Kind::dye;
        JewelHit hit;
        hit.target = first ? &target : &jewel;
        hit.spreadsLeaves = standOnLeaves(jewel, target);
        hit.keepsPiece = valid && matches.best.powerUp != Kind::none;
        if (hit.keepsPiece) hit.powerUp = matches.best.powerUp;
        (first ? jewel : target).onHit(hit);
        return true;
    }
    process(matches.best, true);
    for (const Match& match : matches.others) process(match, false);
    return true;
}

// Everything else may have landed meanwhile.
void letGo(SwapLock& lock) {
    lock.release();
    controller().matches.onJewelLanded();
}

// One of a pair was hit on the way and goes off already: the other follows by itself.
void fireOther(LifeRef<Jewel> jewel, LifeRef<Jewel> target, SwapLock& lock) {
    const LifeRef<Jewel> left = isCleared(jewel) ? target : jewel;
    const bool follows = !isCleared(left);
    letGo(lock);
    if (!follows) return;
    left->object().setPosition({float(left->column), float(left->row)});
    controller().start(tapPowerUp(left));
}

void hideHints(Jewel& jewel, Jewel& target) {
    jewel.look.hideHint();
    target.look.hideHint();
}

// With the glove any two pieces change places.
Sequence swapByGlove(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    SwapLock lock(jewel, target);
    hideHints(*jewel, *target);
    const SequenceHandle move = controller().start(exchange(jewel, target));
    co_await move;
    const bool done = jewel && target;
    letGo(lock);
    if (!done) co_return;
    LevelGame::current().stepDone();
    tellLevelLater(&LevelSwaps::noteJewelMoved);
}

Sequence swapColorBomb(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    SwapLock lock(jewel, target);
    hideHints(*jewel, *target);
    const JewelHit atJewel = shotAt(*jewel), atTarget = shotAt(*target);
    controller().swaps.countMove();
    const SequenceHandle move = controller().start(exchange(jewel, target));
    co_await move;
    lock.release();
    fireColorBombs(jewel, target, atJewel, atTarget);
    tellLevelLater(&LevelSwaps::noteJewelMoved);
}

// The first one moves onto the other.
Sequence meet(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    jewel->look.bringToFront();
    target->look.sendBack();
    Claim claims[2];
    if (isColorBomb(*jewel))  // nothing else may clear them
        claims[0] = Claim(*jewel, &JewelClaims::clearing), claims[1] = Claim(*target, &JewelClaims::clearing);
    platform::moveTo(jewel->object(), target->object().position().xy(), moveTime());
    co_await seconds(waitTime() / 1.25f);
}

Sequence swapPair(LifeRef<Jewel> jewel, LifeRef<Jewel> target, const PowerUpPair& pair) {
    SwapLock lock(jewel, target);
    hideHints(*jewel, *target);
    if (pair.before != PowerUpPair::stay) {
        const SequenceHandle move = controller().start(
            pair.before == PowerUpPair::meet ? meet(jewel, target) : exchange(jewel, target));
        co_await move;
    }
    if (pair.before == PowerUpPair::exchange && (!jewel || !target)) {
        letGo(lock);
        co_return;
    }
    if (isCleared(jewel) || isCleared(target)) {
        fireOther(jewel, target, lock);
        co_return;
    }
    pairFired.send();
    const SequenceHandle combination = controller().start(pair.combine(jewel, target));
    co_await combination;
    tellLevelLater(&LevelSwaps::noteJewelMoved);
}

// A power-up goes off, or a match follows; else they change back.
Sequence swapPieces(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    SwapLock lock(jewel, target);
    hideHints(*jewel, *target);
    const SequenceHandle move = controller().start(exchange(jewel, target));
    co_await move;
    if (!jewel || !target) {
        letGo(lock);
        co_return;
    }
    const bool hit = isCleared(jewel) || isCleared(target);  // by something else, on the way
    if (Jewel* powerUp = findPowerUp(*jewel, *target)) {
        lock.release();
        controller().start(firePowerUp(powerUp, powerUp == jewel ? target : jewel));
    } else if (!useMatches(*jewel, *target, lock)) {
        playSound("IncorrectMoveSound");
        if (!hit) {
            const SequenceHandle back = controller().start(exchange(jewel, target));
            co_await back;
        }
        letGo(lock);
        co_return;
    }
    tellLevelLater(&LevelSwaps::noteJewelMoved);
}

Sequence playSwap(Jewel& jewel, Jewel& target, bool glove) {
    if (glove) return swapByGlove(&jewel, &target);
    if (const PowerUpPair* pair = findPowerUpPair(jewel, target)) return swapPair(&jewel, &target, *pair);
    const bool special = !jewel.isPiece() || !target.isPiece();
    if (!special && (isColorBomb(jewel) || isColorBomb(target))) return swapColorBomb(&jewel, &target);
    return swapPieces(&jewel, &target);
}

// Stays in its own cell when another piece has fallen into that one in the meantime.
Sequence moveTo(LifeRef<Jewel> jewel, Cell cell) {
    const Vec2 place{float(cell.x), float(cell.y)};
    const TweenHandle move =
        platform::moveTo(jewel->object(), place, moveSettings().swapTime()).ease(Ease::outQuint);
    co_await seconds(waitTime());
    co_await until([move] { return !move.running(); });
    if (!jewel) co_return;
    jewel->look.sendBack();
    jewel->look.resetScale();
    const Jewel* there = livePieces()->restingJewelAt(cell.x, cell.y);
    if (there && there != jewel) cell = jewel->currentCell();
    jewel->object().setPosition({float(cell.x), float(cell.y)});
    jewel->setCell(cell.x, cell.y);
}

Sequence playMove(LifeRef<Jewel> jewel, Cell cell, bool glove) {
    SwapLock lock(jewel);
    const Cell from = jewel->currentCell();
    jewel->look.hideHint();
    jewel->look.bringToFront();
    const SequenceHandle move = controller().start(moveTo(jewel, cell));
    co_await move;
    if (!jewel) co_return;
    if (jewel->canBeTapped()) {
        lock.release();
        controller().start(tapPowerUp(jewel));
        co_return;
    }
    jewel->claims.swap = false;
    if (const Match* found = controller().swaps.matchAfterSwap(glove, jewel->id)) {
        const Match match = *found;
        lock.release();
        controller().swaps.countMove();
        process(match, true);
        co_return;
    }
    playSound("IncorrectMoveSound");
    const SequenceHandle back = controller().start(moveTo(jewel, from));
    co_await back;
    jewel->fall.landed = false;
    lock.release();
    controller().matches.onJewelLanded();
}

}  // namespace

bool canBeSwapped(const Jewel& piece) {
    return piece.fall.landed && piece.acting() && !piece.claims.held && piece.inView() &&
           !liveBoard().isJumpTarget(piece.currentCell());
}

void swap(Jewel& jewel, Jewel& target, bool glove) {
    liveLevel().comboHitCounter = 0;
    controller().start(playSwap(jewel, target, glove));
}

void moveToEmptyCell(Jewel& jewel, Cell cell, bool glove) {
    liveLevel().comboHitCounter = 0;
    controller().start(playMove(&jewel, cell, glove));
}

Sequence tapPowerUp(LifeRef<Jewel> jewel) {
    if (!jewel) co_return;
    jewel->look.hideHint();
    // One that a match is about to make into another is no longer this one.
    if (!jewel->inView() || jewel->claims.clearing || jewel->claims.powerUp || !jewel->canBeTapped())
        co_return;
    // A colour bomb needs something to shoot at.
    if (isColorBomb(*jewel) && !liveBoard().randomPlainJewel()) co_return;
    controller().swaps.countMove();
    jewel->fall.landed = true;
    JewelHit hit;
    hit.spreadsLeaves = leavesAt(*jewel);
    hit.firedDirectly = true;
    jewel->onHit(hit);
    tellLevelLater(&LevelSwaps::noteJewelMoved);
}

}  // namespace engine::SwapRules
