// From a match to a changed board: its power-ups go off, the other pieces gather and clear, a new power-up is
// made, and the next match is looked for meanwhile, so that several are processed side by side. When nothing
// is left to match and everything rests, the game takes over.
#include "engine/core/engine_config.h"
#include "engine/level/game_manager.h"
#include "engine/level/match_run.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/kw_jewel_drop_manager.h"

namespace engine {

namespace {

using enum GameEnum::GameModes;

constexpr double bombPause = 0.4;      // a bomb is lit that much ahead of the clearing
constexpr double gatherPause = 0.05;   // until the first pieces have nearly arrived
constexpr double clearPause = 0.1;     // while the pieces swell
constexpr double secondPowerUp = 0.1;  // from an old power-up going off to the new one in its cell

KwMapData& map() { return KwMapData::Instance(); }

bool isDyeThatBecomesPowerUp(const Match& match) {
    return std::ranges::any_of(match.jewels, [&match](const LifeRef<Kw_Jewel>& piece) {
        return piece && piece->powerUpType() == Kind::DYE && piece->id == match.powerUpId;
    });
}

// The better power-up of two matches has the higher rank.
float rank(Kind powerUp) { return powerUp == Kind::MISSILE ? 0.5f : float(powerUp); }

bool hasPowerUpBeside(const PoolManager& pool, const Kw_Jewel& piece, const Match& match) {
    return std::ranges::any_of(GameDefine::NEIGHBOR_OFFSET, [&](KwVector2Int offset) {
        const KwVector2Int cell = piece.GetCurPos() + offset;
        Kw_Jewel* beside = pool.GetJewelAtCoordinationInView(cell.x, cell.y, false);
        return beside && !beside->IsDestroyed && beside->IsMatchable() && beside->PowerUp() > 0 &&
               std::ranges::find(match.jewels, LifeRef<Kw_Jewel>(beside)) == match.jewels.end();
    });
}

}  // namespace

// --- who asks ---

void GameManager::ProcessMatch(const Match& match) {
    if (conveyoringCount > 0 || map().eventCountSkipJewelUpdate > 0) return;
    if (match.length > 0 && !isDyeThatBecomesPowerUp(match)) {
        setIsLanded(false);
        start(ProcessMatchWait2(match, true));
    } else if (match.length > 0) {
        fireDyes(match);
    } else {
        if (!noteLanded() || map().flyingEleCount > 0 || (GameMode() != Play && GameMode() != Hint)) return;
        if (comboCount_timer <= 0) map().ComboCount = 0;
        handOver();
    }
}

void GameManager::ProcessBestMatch() { ProcessMatch(*level->FindBestMatch(0, 0)); }

void GameManager::OnJewelLand() {
    if (poolManager->AllJewelsLanded() && !IsLanded() && swipingCount == 0) ProcessBestMatch();
}

// A landed piece looks for a match of its own, of which it takes the one that makes the best power-up.
Sequence GameManager::ProcessMatch_OnJewelLand(LifeRef<Kw_Jewel> jewel) {
    co_await seconds(0.1);
    if (!jewel || jewel->IsDestroyed || !jewel->IsLanded || jewel->inMatch) co_return;
    if (const GravityInfo* link = map().GetGravityInfo(jewel->column, jewel->row); link && link->pre) {
        // The next one down the same way has the same colour: it looks when it lands.
        const Kw_Jewel* next =
            poolManager->GetJewelAtCoordinationInView(link->pre->col, link->pre->row, true);
        if (next && !next->IsDestroyed && next->isNormal() && next->color == jewel->color) co_return;
    }
    const auto matchOf = [this](const Kw_Jewel& piece) {
        return level->FindBestMatchAtCoordinate(piece.column, piece.row, piece.id, 0);
    };
    const Match first = *matchOf(*jewel);
    if (first.length == 0) co_return;
    Match best = first;
    if (first.powerUp != Kind::WIND_MILL)
        for (const LifeRef<Kw_Jewel>& piece : first.jewels)
            if (const Match* other = piece ? matchOf(*piece) : nullptr;
                other && rank(other->powerUp) > rank(best.powerUp))
                best = *other;
    start(ProcessMatchWait2(best, false));
}

bool GameManager::IsJewelInMatch(const Kw_Jewel& jewel) const {
    return level->CheckSquare(jewel.column, jewel.row);
}

// --- the settled board ---

void GameManager::handOver() {
    if (map().isAnythingInAir()) return;  // it looks for matches when it arrives
    if (IsNeedToNextDisplay())
        MoveToNextDisplay();
    else
        StartAutoProcessCo(false);
}

// --- one match ---

Sequence GameManager::ProcessMatchWait2(Match match, bool matchRepeat, bool paid) {
    ++matchRuns_;
    const SequenceHandle run = start(clearMatch(std::move(match), matchRepeat, paid));
    co_await run;
    --matchRuns_;
    CheckNoMoreMoves();
}

// A dye that would become the power-up goes off first, and asks for its match again when it has finished.
void GameManager::fireDyes(const Match& match) {
    setIsLanded(false);
    JewelHit hit;
    hit.IsLeavesSpread = match.IsLeavesSpread;
    hit.dontDestory = true;
    hit.powerup = int(match.powerUp);
    hit.horizontal = LastMoveVertical;
    if (GameMode() != LevelCleared)
        for (const LifeRef<Kw_Jewel>& piece : std::vector(match.jewels))
            if (piece && piece->powerUpType() == Kind::DYE) piece->OnHit(hit);
    if (noteLanded() && GameMode() == Play) StartAutoProcessCo(false);
}

// The piece that turns into the power-up. The refill's help may want it beside another power-up.
Kw_Jewel* GameManager::choosePowerUpPiece(const Match& match) {
    if (match.powerUp == Kind::NONE || GameMode() == LevelCleared) return nullptr;
    const auto place = std::ranges::find_if(
        match.jewels, [&](const LifeRef<Kw_Jewel>& piece) { return piece->id == match.powerUpId; });
    if (place == match.jewels.end()) return nullptr;
    const auto besidePowerUp = [&](const LifeRef<Kw_Jewel>& piece) {
        return hasPowerUpBeside(*poolManager, *piece, match);
    };
    if (match.IsAuto && jewelDropManager->dropPositionPowerupJewel && !besidePowerUp(*place))
        if (const auto better = std::ranges::find_if(match.jewels, besidePowerUp);
            better != match.jewels.end()) {
            jewelDropManager->dropPositionPowerupJewel = false;
            return better->get();
        }
    return place->get();
}

Sequence GameManager::clearMatch(Match match, bool matchRepeat, bool paid) {
    const bool waits = map().eventCountSkipJewelSwip != 0 && !paid;
    if (!isReady(match) || conveyoringCount > 0 || waits) co_return;
    if (isDyeThatBecomesPowerUp(match)) {
        fireDyes(match);
        co_return;
    }
    setIsLanded(false);
    if (comboCount_timer <= 0 && match.length > 0) {
        push("EVENT_AUDIO_JEWEL_COMBO", ++map().ComboCount);
        comboCount_timer = comboCount_INTERVAL;
    }
    PhoneVibrateInMatch(1);
    if (game().GetLeavesSpreadNumHander() > 0)
        for (const LifeRef<Kw_Jewel>& piece : match.jewels)
            if (game().GetLeavesSpreadAtLocationHander(*level, piece->column, piece->row))
                match.IsLeavesSpread = true;

    MatchRun run(match, choosePowerUpPiece(match), LastMoveVertical);
    const bool bombs = run.fireBombs();
    if (bombs) co_await seconds(bombPause);
    co_await nextFrame();

    bool handedOn = false;
    if (matchRepeat && match.length > 0)
        if (const Match* next = level->FindBestMatch(0, 0); next->length > 0) {
            handedOn = true;
            ProcessMatch(*next);
        }

    if (run.made) {
        run.gather();
        co_await seconds(gatherPause);
    }
    const bool others = run.fireOthers();
    if (run.help > 0) queue("EVENT_FUUU_AUTOMATCH_POWERUP_USE", run.help);
    if (bombs || !others) {
        run.swell();
        co_await seconds(clearPause);
    }
    run.clear();
    co_await nextFrame();

    if (run.made) {
        if (run.made->PowerUp() > 0) co_await seconds(secondPowerUp);
        if (run.made->column != -1) {
            OnHit(run.birth());
            if (match.IsAuto) queue("EVENT_FUUU_AUTOMATCH_POWERUP_FORM");
        }
    }
    run.end();
    if (run.made) co_await seconds(EleMoveParams().waitTimeAfterTogether);

    co_await nextFrame();
    if (handedOn) co_return;
    if (noteLanded() && GameMode() == Play) handOver();
    co_await nextFrame();
}

}  // namespace engine
