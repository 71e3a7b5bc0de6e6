// From a match to a changed board: its power-ups go off, the other pieces gather and clear, a new power-up is
// made, and the next match is looked for meanwhile, so that several are processed side by side. When nothing
// is left to match and everything rests, the game takes over.
#include "engine/core/engine_config.h"
#include "engine/level/level_controller.h"
#include "engine/level/match_run.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_up_planner.h"

namespace engine {

namespace {

using enum GameEnum::GameModes;

constexpr double bombPause = 0.4;      // a bomb is lit that much ahead of the clearing
constexpr double gatherPause = 0.05;   // until the first pieces have nearly arrived
constexpr double clearPause = 0.1;     // while the pieces swell
constexpr double secondPowerUp = 0.1;  // from an old power-up going off to the new one in its cell

BoardState& map() { return BoardState::instance(); }

bool isDyeThatBecomesPowerUp(const Match& match) {
    return std::ranges::any_of(match.jewels, [&match](const LifeRef<Jewel>& piece) {
        return piece && piece->powerUpType() == Kind::DYE && piece->id == match.powerUpId;
    });
}

bool hasPowerUpBeside(const JewelPool& pool, const Jewel& piece, const Match& match) {
    return std::ranges::any_of(GameDefine::neighborOffsets, [&](Cell offset) {
        const Cell cell = piece.currentCell() + offset;
        Jewel* beside = pool.jewelInViewAt(cell.x, cell.y, false);
        return beside && !beside->isDestroyed && beside->isMatchable() && beside->powerUp() > 0 &&
               std::ranges::find(match.jewels, LifeRef<Jewel>(beside)) == match.jewels.end();
    });
}

}  // namespace

// --- who asks ---

void LevelController::resolveMatch(const Match& match) {
    if (conveyoringCount > 0 || map().holds.falls > 0) return;
    if (match.length > 0 && !isDyeThatBecomesPowerUp(match)) {
        setIsLanded(false);
        start(clearMatchInTurn(match, true));
    } else if (match.length > 0) {
        fireDyes(match);
    } else {
        if (!noteLanded() || map().holds.missiles > 0 || (gameMode() != Play && gameMode() != Hint)) return;
        if (comboCountTimer <= 0) map().comboCount = 0;
        handOver();
    }
}

void LevelController::resolveBestMatch() { resolveMatch(*level->findBestMatch(0, 0)); }

void LevelController::resolveMatchOf(int jewelId) {
    start(clearMatchInTurn(*level->findBestMatch(jewelId, 0), true));
}

void LevelController::matchLanded(Ref<Jewel> jewel) {
    if (jewel && gameMode() == Play) start(clearMatchOfLanded(jewel.get()));
}

void LevelController::onJewelLanded() {
    if (jewelPool->haveAllJewelsLanded() && !isLanded() && swipingCount == 0) resolveBestMatch();
}

// A landed piece looks for a match of its own, of which it takes the one that makes the best power-up.
Sequence LevelController::clearMatchOfLanded(LifeRef<Jewel> jewel) {
    co_await seconds(0.1);
    if (!jewel || jewel->isDestroyed || !jewel->isLanded || jewel->inMatch) co_return;
    if (const GravityInfo* link = map().gravityAt(jewel->column, jewel->row); link && link->pre) {
        // The next one down the same way has the same colour: it looks when it lands.
        const Jewel* next = jewelPool->jewelInViewAt(link->pre->column, link->pre->row, true);
        if (next && !next->isDestroyed && next->isNormal() && next->color == jewel->color) co_return;
    }
    const auto matchOf = [this](const Jewel& piece) {
        return level->bestMatchAt(piece.column, piece.row, piece.id, 0);
    };
    const Match first = *matchOf(*jewel);
    if (first.length == 0) co_return;
    Match best = first;
    if (first.powerUp != Kind::WIND_MILL)
        for (const LifeRef<Jewel>& piece : first.jewels)
            if (const Match* other = piece ? matchOf(*piece) : nullptr;
                other && PowerUpKind::of(other->powerUp).rank > PowerUpKind::of(best.powerUp).rank)
                best = *other;
    start(clearMatchInTurn(best, false));
}

bool LevelController::isJewelInMatch(const Jewel& jewel) const {
    return level->isSquare(jewel.column, jewel.row);
}

// --- the settled board ---

void LevelController::handOver() {
    if (map().isAnythingInAir()) return;  // it looks for matches when it arrives
    if (needsNextScreen())
        moveToNextScreen();
    else
        LevelGame::current().takeTurn(false);
}

// --- one match ---

Sequence LevelController::clearMatchInTurn(Match match, bool matchRepeat, bool paid) {
    ++matchRuns_;
    const SequenceHandle run = start(clearMatch(std::move(match), matchRepeat, paid));
    co_await run;
    --matchRuns_;
    reshuffleIfStuck();
}

// A dye that would become the power-up goes off first, and asks for its match again when it has finished.
void LevelController::fireDyes(const Match& match) {
    setIsLanded(false);
    JewelHit hit;
    hit.spreadsLeaves = match.spreadsLeaves;
    hit.dontDestroy = true;
    hit.powerUp = int(match.powerUp);
    hit.horizontal = lastSwapWasSideways;
    if (gameMode() != LevelCleared)
        for (const LifeRef<Jewel>& piece : std::vector(match.jewels))
            if (piece && piece->powerUpType() == Kind::DYE) piece->onHit(hit);
    if (noteLanded() && gameMode() == Play) LevelGame::current().takeTurn(false);
}

// The piece that turns into the power-up. The refill's help may want it beside another power-up.
Jewel* LevelController::choosePowerUpPiece(const Match& match) {
    if (match.powerUp == Kind::NONE || gameMode() == LevelCleared) return nullptr;
    const auto place = std::ranges::find_if(
        match.jewels, [&](const LifeRef<Jewel>& piece) { return piece->id == match.powerUpId; });
    if (place == match.jewels.end()) return nullptr;
    const auto besidePowerUp = [&](const LifeRef<Jewel>& piece) {
        return hasPowerUpBeside(*jewelPool, *piece, match);
    };
    if (match.isWithoutSwap && powerUpPlanner->dropPositionPowerUpJewel && !besidePowerUp(*place))
        if (const auto better = std::ranges::find_if(match.jewels, besidePowerUp);
            better != match.jewels.end()) {
            powerUpPlanner->dropPositionPowerUpJewel = false;
            return better->get();
        }
    return place->get();
}

Sequence LevelController::clearMatch(Match match, bool matchRepeat, bool paid) {
    const bool waits = map().holds.swaps != 0 && !paid;
    if (!isReady(match) || conveyoringCount > 0 || waits) co_return;
    if (isDyeThatBecomesPowerUp(match)) {
        fireDyes(match);
        co_return;
    }
    setIsLanded(false);
    if (comboCountTimer <= 0 && match.length > 0) {
        push("EVENT_AUDIO_JEWEL_COMBO", ++map().comboCount);
        comboCountTimer = comboCountInterval;
    }
    vibrate(1);
    if (game().leavesCount() > 0)
        for (const LifeRef<Jewel>& piece : match.jewels)
            if (game().hasLeavesIn(*level, piece->column, piece->row)) match.spreadsLeaves = true;

    MatchRun run(match, choosePowerUpPiece(match), lastSwapWasSideways);
    const bool bombs = run.fireBombs();
    if (bombs) co_await seconds(bombPause);
    co_await nextFrame();

    bool handedOn = false;
    if (matchRepeat && match.length > 0)
        if (const Match* next = level->findBestMatch(0, 0); next->length > 0) {
            handedOn = true;
            resolveMatch(*next);
        }

    if (run.made) {
        run.gather();
        co_await seconds(gatherPause);
    }
    const bool others = run.fireOthers();
    if (run.help > 0) tellGameLater(&LevelGame::usedPowerUps, run.help);
    if (bombs || !others) {
        run.swell();
        co_await seconds(clearPause);
    }
    run.clear();
    co_await nextFrame();

    if (run.made) {
        if (run.made->powerUp() > 0) co_await seconds(secondPowerUp);
        if (run.made->column != -1) {
            onHit(run.birth());
            if (match.isWithoutSwap) tellGameLater(&LevelGame::madePowerUp);
        }
    }
    run.end();
    if (run.made) co_await seconds(moveSettings().waitTimeAfterTogether);

    co_await nextFrame();
    if (handedOn) co_return;
    if (noteLanded() && gameMode() == Play) handOver();
    co_await nextFrame();
}

}  // namespace engine
