#include "engine/pieces/swip_jewel_util.h"

#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_up_pairs.h"

namespace engine::SwipJewelUtil {

namespace {

GameManager& controller() { return *GameManager::current; }

bool leavesAt(const Kw_Jewel& piece) {
    return game().Level_GetLeavesSpreadAtLocation(piece.column, piece.row);
}

// Keeps both pieces from falling, matching and being moved otherwise while the swap lasts.
class SwapLock {
  public:
    explicit SwapLock(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target = nullptr) : pieces_{jewel, target} {
        for (const LifeRef<Kw_Jewel>& piece : pieces_) {
            if (!piece) continue;
            piece->SetAllowMove(false, true);
            piece->swiping = true;
        }
    }
    SwapLock(const SwapLock&) = delete;
    ~SwapLock() { release(); }

    void release() {
        for (LifeRef<Kw_Jewel>& held : pieces_)
            if (Kw_Jewel* piece = std::exchange(held, nullptr).get()) {
                piece->SetAllowMove(true, true);
                piece->swiping = false;
            }
    }

  private:
    LifeRef<Kw_Jewel> pieces_[2];
};

bool isPlainLike(const Kw_Jewel& piece) {
    const Kind kind = piece.powerUpType();
    return !piece.IsSpecialJewel() && (kind == Kind::NONE || kind == Kind::POW || kind == Kind::DARTS);
}
bool isOrb(const Kw_Jewel& piece) { return piece.powerUpType() == Kind::WIND_MILL; }

// Of a colour bomb or a dye at the piece that it was swiped onto. A colour bomb knows its aim also when
// something has taken that piece since.
JewelHit shotAt(const Kw_Jewel& partner) {
    JewelHit hit;
    hit.target = &partner;
    if (partner.powerUpType() != Kind::DYE) hit.powerup = partner.PowerUp();
    hit.IsProcessMatchBomb = true;
    hit.orbSelectColor = partner.color;
    return hit;
}

// Of a move that the player has paid for.
void process(const Match& match, bool matchRepeat) {
    controller().start(controller().ProcessMatchWait2(match, matchRepeat, true));
}

float moveTime() { return EleMoveParams().GetChangeJewelTime() / 1.25f; }
float waitTime() { return Engine::Instance().engineConfig.Get("changeJewelWaitTime"); }

bool isCleared(const LifeRef<Kw_Jewel>& piece) { return !piece || piece->IsDestroyed; }

// The two change places and cells, the first one in front. When one is cleared on the way, the other slides
// back: something may have fallen into the free cell.
Sequence exchange(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    const KwVector2Int jewelCell = jewel->GetCurPos(), targetCell = target->GetCurPos();
    const Vec3 jewelPlace = jewel->object().position(), targetPlace = target->object().position();
    jewel->object().setPosition(Vec3(jewelPlace.xy(), 0));
    target->object().setPosition(Vec3(targetPlace.xy(), 0.5f));  // still in front of the ground
    jewel->SetJewelMaxAni();
    target->SetJewelMinAni();
    const TweenHandle jewelMove = platform::moveTo(jewel->object(), targetPlace.xy(), moveTime());
    const TweenHandle targetMove = platform::moveTo(target->object(), jewelPlace.xy(), moveTime());
    co_await seconds(waitTime() / 1.75f);
    co_await until([=] { return !jewelMove.running() && !targetMove.running(); });

    controller().PhoneVibrateInMatch(2);
    const bool both = jewel && target;
    if (const LifeRef<Kw_Jewel> left = jewel ? jewel : target; !both && left) {
        const Vec2 back = (left == jewel ? jewelPlace : targetPlace).xy();
        co_await platform::moveTo(left->object(), back, moveTime());
    }
    const auto arrive = [](const LifeRef<Kw_Jewel>& piece, Vec3 place, KwVector2Int cell) {
        if (!piece) return;
        piece->ResetJewelMaxAniTips();
        piece->ResetScale();
        piece->object().setPosition(place);
        piece->SetCoordinate(cell.x, cell.y);
    };
    arrive(jewel, both ? targetPlace : jewelPlace, both ? targetCell : jewelCell);
    arrive(target, both ? jewelPlace : targetPlace, both ? jewelCell : targetCell);
}

// A power-up was swiped onto a piece: that one may match in its new cell, then the power-up goes off.
Sequence SwipOnePowerupJewel(LifeRef<Kw_Jewel> powerUp, LifeRef<Kw_Jewel> partner) {
    partner->IsLanded = true;
    const bool leaves = leavesAt(*powerUp), partnerLeaves = leavesAt(*partner);
    if (partnerLeaves && !leaves) game().GM_LeavesSpread(true, powerUp->column, powerUp->row, false);
    if (partner->isNormal()) {
        if (leaves && !partnerLeaves) game().GM_LeavesSpread(true, partner->column, partner->row, false);
        const Match match = *controller().level->FindBestMatchAtCoordinate(partner->column, partner->row,
                                                                           partner->id, partner->id);
        if ((!isOrb(*powerUp) && powerUp->powerUpType() != Kind::BOMB) || match.powerUp != Kind::NONE)
            process(match, false);
    }
    JewelHit shot = shotAt(*partner);
    co_await nextFrame();
    if (!powerUp) co_return;  // its partner's match has fired it
    if (isOrb(*powerUp)) {
        shot.IsLeavesSpread = partner && leavesAt(*partner);
        powerUp->OnHit(shot);  // its move was counted before
    } else {
        controller().start(TapOnePowerupJewel(powerUp));
    }
}

// A colour bomb and another piece, perhaps a dye, have changed places. Their move was counted before they
// did: one fires also when something has taken the other on the way, and one that was hit itself has fired by
// that.
void fireOrb(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target, const JewelHit& atJewel,
             const JewelHit& atTarget) {
    const auto claim = [](const LifeRef<Kw_Jewel>& piece) {
        return isCleared(piece) ? 0 : piece->powerUpType() == Kind::DYE ? 2 : isOrb(*piece) ? 1 : 0;
    };
    const bool first = claim(jewel) > claim(target);
    const LifeRef<Kw_Jewel>&shooter = first ? jewel : target, &partner = first ? target : jewel;
    if (claim(shooter) == 0) return;
    if (!isCleared(partner) && isOrb(*shooter) && partner->powerUpType() == Kind::NONE) {
        controller().start(SwipOnePowerupJewel(shooter, partner));
        return;
    }
    JewelHit shot = first ? atTarget : atJewel;
    shot.IsLeavesSpread = partner ? standOnLeaves(*shooter, *partner) : leavesAt(*shooter);
    shooter->OnHit(shot);
}

// Which of the two goes off when they have changed places; none: the swap needs a match.
Kw_Jewel* findPowerUp(Kw_Jewel& jewel, Kw_Jewel& target) {
    const auto goesOff = [](const Kw_Jewel& piece, const Kw_Jewel& partner) {
        return piece.IsPowerupCanBeTap() &&
               (isPlainLike(partner) || (partner.IsSpecialJewel() && !isOrb(piece)));
    };
    return goesOff(jewel, target) ? &jewel : goesOff(target, jewel) ? &target : nullptr;
}

struct SwapMatches {
    Match best;                 // of the board
    std::vector<Match> others;  // of the two pieces, when the best one is without them
    bool holdsSwapped = false;
};

SwapMatches findMatches(const Kw_Jewel& jewel, const Kw_Jewel& target) {
    Level& level = *controller().level;
    SwapMatches found;
    found.best = *level.FindBestMatch(jewel.id, target.id);
    found.holdsSwapped = found.best.isHave;
    for (const Kw_Jewel* piece : {&jewel, &target}) {
        const Match& own = *level.FindBestMatchAtCoordinate(piece->column, piece->row, piece->id, piece->id);
        if (own.length == 0) continue;
        found.holdsSwapped = true;
        const bool makesPowerUp = own.powerUp != Kind::NONE;
        ++(makesPowerUp ? controller().SwipHasPowerUPMoves_RECORD : controller().SwipNoPowerUPMoves_RECORD);
        if (std::ranges::find(found.best.jewels, LifeRef<Kw_Jewel>(piece)) == found.best.jewels.end())
            found.others.push_back(own);
    }
    return found;
}

// False when the move isn't one, and the pieces have to go back.
bool useMatches(Kw_Jewel& jewel, Kw_Jewel& target, SwapLock& lock) {
    const bool dye = jewel.powerUpType() == Kind::DYE || target.powerUpType() == Kind::DYE;
    jewel.swiping = target.swiping = false;
    const SwapMatches matches = findMatches(jewel, target);
    const bool valid = matches.best.length > 0 && matches.holdsSwapped;
    if (dye ? jewel.IsSpecialJewel() || target.IsSpecialJewel() : !valid) {
        jewel.swiping = target.swiping = true;
        return false;
    }
    lock.release();
    jewel.IsLanded = target.IsLanded = true;
    controller().OnValidSwipe();
    if (dye) {
        const bool first = jewel.powerUpType() == Kind::DYE;
        JewelHit hit;
        hit.target = first ? &target : &jewel;
        hit.IsLeavesSpread = standOnLeaves(jewel, target);
        hit.dontDestory = valid && matches.best.powerUp != Kind::NONE;
        if (hit.dontDestory) hit.powerup = int(matches.best.powerUp);
        (first ? jewel : target).OnHit(hit);
        return true;
    }
    process(matches.best, true);
    for (const Match& match : matches.others) process(match, false);
    return true;
}

// One of a pair was hit on the way and goes off already: the other follows by itself.
void fireOther(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target, SwapLock& lock) {
    const LifeRef<Kw_Jewel> left = isCleared(jewel) ? target : jewel;
    const bool follows = !isCleared(left);
    lock.release();
    controller().OnJewelLand();
    if (!follows) return;
    left->object().setPosition({float(left->column), float(left->row)});
    controller().start(TapOnePowerupJewel(left));
}

Sequence SwipJewel(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target, bool glove) {
    SwapLock lock(jewel, target);
    // Everything else may have landed meanwhile.
    const auto letGo = [&lock] {
        lock.release();
        controller().OnJewelLand();
    };
    jewel->HideTipes();
    target->HideTipes();
    const bool special = jewel->IsSpecialJewel() || target->IsSpecialJewel();
    const PowerUpPair* pair = glove ? nullptr : findPowerUpPair(*jewel, *target);
    if (pair && pair->before == PowerUpPair::meet) {
        const bool orbs = isOrb(*jewel);
        jewel->SetJewelMaxAni();
        target->SetJewelMinAni();
        if (orbs) jewel->IsDestroyed = target->IsDestroyed = true;  // nothing else may clear them
        platform::moveTo(jewel->object(), target->object().position().xy(), moveTime());
        co_await seconds(waitTime() / 1.25f);
        if (orbs) jewel->IsDestroyed = target->IsDestroyed = false;
    } else if (!pair || pair->before == PowerUpPair::exchange) {
        const bool orb = !glove && !special && (isOrb(*jewel) || isOrb(*target));
        const JewelHit atJewel = shotAt(*jewel), atTarget = shotAt(*target);
        if (orb) controller().OnValidSwipe();
        const SequenceHandle move = controller().start(exchange(jewel, target));
        co_await move;
        if (orb) {
            lock.release();
            fireOrb(jewel, target, atJewel, atTarget);
            queue("SOME_JEWEL_MOVED");
            co_return;
        }
        if (!jewel || !target) {
            letGo();
            co_return;
        }
        if (glove) {
            letGo();
            push("EVENT_HINTMAN_SHOWNEXTOK");
            queue("SOME_JEWEL_MOVED");
            co_return;
        }
    }
    const bool hit = isCleared(jewel) || isCleared(target);  // by something else, on the way
    if (pair && hit) {
        fireOther(jewel, target, lock);
    } else if (pair) {
        VavaraZodadaData::Instance().AddTasksNumList(VavaraZodadaData::pairFired, 1);
        const SequenceHandle combination = controller().start(pair->combine(jewel, target));
        co_await combination;
        queue("SOME_JEWEL_MOVED");
    } else if (Kw_Jewel* powerUp = findPowerUp(*jewel, *target)) {
        lock.release();
        controller().start(SwipOnePowerupJewel(powerUp, powerUp == jewel ? target : jewel));
        queue("SOME_JEWEL_MOVED");
    } else if (useMatches(*jewel, *target, lock)) {
        queue("SOME_JEWEL_MOVED");
    } else {
        playSound("IncorrectMoveSound");
        if (!hit) {
            const SequenceHandle back = controller().start(exchange(jewel, target));
            co_await back;
        }
        letGo();
    }
}

// Stays in its own cell when another piece has fallen into that one in the meantime.
Sequence moveTo(LifeRef<Kw_Jewel> jewel, KwVector2Int cell) {
    const Vec2 place{float(cell.x), float(cell.y)};
    const TweenHandle move =
        platform::moveTo(jewel->object(), place, EleMoveParams().GetChangeJewelTime()).ease(Ease::outQuint);
    co_await seconds(waitTime());
    co_await until([move] { return !move.running(); });
    if (!jewel) co_return;
    jewel->ResetJewelMaxAniTips();
    jewel->ResetScale();
    const Kw_Jewel* there = controller().poolManager->GetJewelAtLocation(cell.x, cell.y);
    if (there && there != jewel) cell = jewel->GetCurPos();
    jewel->object().setPosition({float(cell.x), float(cell.y)});
    jewel->SetCoordinate(cell.x, cell.y);
}

Sequence SwipeJewelOne(LifeRef<Kw_Jewel> jewel, KwVector2Int cell, bool glove) {
    SwapLock lock(jewel);
    const KwVector2Int from = jewel->GetCurPos();
    jewel->HideTipes();
    jewel->SetJewelMaxAni();
    const SequenceHandle move = controller().start(moveTo(jewel, cell));
    co_await move;
    if (!jewel) co_return;
    if (jewel->IsPowerupCanBeTap()) {
        lock.release();
        controller().start(TapOnePowerupJewel(jewel));
        co_return;
    }
    jewel->swiping = false;
    if (const Match* found = controller().CheckSwipeBack(glove, jewel->id)) {
        const Match match = *found;
        lock.release();
        controller().OnValidSwipe();
        process(match, true);
        co_return;
    }
    playSound("IncorrectMoveSound");
    const SequenceHandle back = controller().start(moveTo(jewel, from));
    co_await back;
    jewel->IsLanded = false;
    lock.release();
    controller().OnJewelLand();
}

}  // namespace

bool canBeSwapped(const Kw_Jewel& piece) {
    return piece.IsLanded && piece.IsActive && piece.AllowMove() && piece.inView() &&
           !KwMapData::Instance().IsJumperLock(piece.GetCurPos());
}

void Swipe(Kw_Jewel& jewel, Kw_Jewel& target, bool glove) {
    KwMapData::Instance().comboHitCounter = 0;
    controller().start(SwipJewel(&jewel, &target, glove));
}

void SwipeOne(Kw_Jewel& jewel, KwVector2Int cell, bool glove) {
    KwMapData::Instance().comboHitCounter = 0;
    controller().start(SwipeJewelOne(&jewel, cell, glove));
}

Sequence TapOnePowerupJewel(LifeRef<Kw_Jewel> jewel) {
    if (!jewel) co_return;
    jewel->HideTipes();
    // One that a match is about to make into another is no longer this one.
    if (!jewel->inView() || jewel->IsDestroyed || jewel->IsPoweruping || !jewel->IsPowerupCanBeTap())
        co_return;
    // A colour bomb needs something to shoot at.
    if (isOrb(*jewel) && !controller().level->GetRandomNonePowerUpJewel()) co_return;
    controller().OnValidSwipe();
    jewel->SetAllowMove(true, true);
    jewel->IsLanded = true;
    JewelHit hit;
    hit.IsLeavesSpread = leavesAt(*jewel);
    hit.IsProcessMatchBomb = true;
    jewel->OnHit(hit);
    queue("SOME_JEWEL_MOVED");
}

}  // namespace engine::SwipJewelUtil
