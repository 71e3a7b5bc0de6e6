// From a match to a changed board: its power-ups go off, the other pieces gather and clear, a new power-up is
// made, and the next match is looked for meanwhile, so that several are processed side by side. When nothing
// is left to match and everything rests, the game takes over.
#include <span>

#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/kw_jewel_drop_manager.h"

namespace engine {

namespace {

using enum GameEnum::GameModes;
using Pieces = std::vector<Ref<Kw_Jewel>>;

constexpr double bombPause = 0.4;      // a bomb is lit that much ahead of the clearing
constexpr double gatherPause = 0.05;   // until the first pieces have nearly arrived
constexpr double clearPause = 0.1;     // while the pieces swell
constexpr double secondPowerUp = 0.1;  // from an old power-up going off to the new one in its cell

KwMapData& map() { return KwMapData::Instance(); }

bool isDyeThatBecomesPowerUp(const Match& match) {
    for (int i = 0; i < match.length; ++i)
        if (const Kw_Jewel* piece = match.jewels[size_t(i)].get())
            if (piece->powerUpType() == Kind::DYE && piece->id == match.powerUpId) return true;
    return false;
}

// Every piece is there and at rest. Otherwise those that arrive look for the match again.
bool isReady(const Match& match) {
    return std::ranges::all_of(match.jewels, [](const Ref<Kw_Jewel>& piece) {
        return piece && piece->IsActive && (piece->IsLanded || piece->IsBouncing) && !piece->swiping &&
               !piece->IsPoweruping;
    });
}

bool isFreeBomb(const Kw_Jewel& piece) { return piece.powerUpType() == Kind::BOMB && !piece.IsLocked(); }

bool goesOffInMatch(const Kw_Jewel& piece) {
    switch (piece.powerUpType()) {
        case Kind::LINE:
        case Kind::BOMB:
        case Kind::MISSILE:
        case Kind::POW:
        case Kind::DARTS:
        case Kind::FLYTNT:
            return true;
        default:
            return false;
    }
}

// Those that tell how much a cascade helped the player.
bool countsAsHelp(const Kw_Jewel& piece) { return piece.IsPowerupCanBeTap(); }

// The better power-up of two matches has the higher rank.
float rank(Kind powerUp) { return powerUp == Kind::MISSILE ? 0.5f : float(powerUp); }

bool hasPowerUpBeside(const PoolManager& pool, const Kw_Jewel& piece, const Match& match) {
    return std::ranges::any_of(GameDefine::NEIGHBOR_OFFSET, [&](KwVector2Int offset) {
        const KwVector2Int cell = piece.GetCurPos() + offset;
        Kw_Jewel* beside = pool.GetJewelAtCoordinationInView(cell.x, cell.y, false);
        return beside && !beside->IsDestroyed && beside->IsMatchable() && beside->PowerUp() > 0 &&
               std::ranges::find(match.jewels, Ref<Kw_Jewel>(beside)) == match.jewels.end();
    });
}

// Adds the cells that a power-up will hit by itself.
void addReachedCells(const Kw_Jewel& piece, std::vector<int>& keys) {
    const auto add = [&](int column, int row, bool reached) {
        if (reached) keys.push_back(Utils::Coordinate2Int(column, row));
    };
    if (piece.powerUpType() == Kind::BOMB)
        for (KwVector2Int offset : GameDefine::BOOB_EFFECT_OFFSET) {
            const KwVector2Int cell = piece.GetCurPos() + offset;
            add(cell.x, cell.y, map().onBoard(cell.x, cell.y));
        }
    if (piece.powerUpType() != Kind::LINE) return;
    if (piece.Horizontal)
        for (int column = 0; column < map().col; ++column) add(column, piece.row, column != piece.column);
    else
        for (int row = map().bottom; row <= map().top; ++row) add(piece.column, row, row != piece.row);
}

// Of the cells of a match: the middle one of a straight line, else the first.
KwVector2Int middleOf(std::vector<KwVector2Int> cells) {
    const auto straight = [&](int KwVector2Int::*same, int KwVector2Int::*along) {
        if (std::ranges::any_of(cells, [&](KwVector2Int c) { return c.*same != cells[0].*same; }))
            return false;
        std::ranges::sort(cells, {}, along);
        return true;
    };
    const bool line =
        straight(&KwVector2Int::x, &KwVector2Int::y) || straight(&KwVector2Int::y, &KwVector2Int::x);
    return cells[line ? cells.size() / 2 : 0];
}

// True once for each piece that the live event about a colour collects.
bool takeForMission(Kw_Jewel& piece) {
    return map().canCollectJewelItem && piece.PowerUp() == 0 &&
           piece.color == GameEnumFunc::colorEnumToStr(KwGameData::collectJewelActivityColor) &&
           std::exchange(piece.showCollectMissionEffect, false);
}

void showMission(KwVector2Int cell, int count) {
    if (count > 0) queue("EVENT_SHOW_COLLECTMISSION_EFFECT", cell.x, cell.y, count);
}

// A piece that its match didn't clear goes on living where it stands.
void letGo(Kw_Jewel& piece) {
    if (piece.IsDestroyed) return;
    piece.inMatch = piece.willBeDestroy = piece.isToghtering = piece.IsPoweruping = false;
    piece.SetAllowMove(true, false);
}

void shiftOrder(const Ref<SpriteRenderer>& picture, int by) {
    if (SpriteRenderer* shown = picture.get()) shown->order += by;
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
    } else if (rests() && (GameMode() == Play || GameMode() == Hint)) {
        if (comboCount_timer <= 0) map().ComboCount = 0;
        handOver();
    }
}

void GameManager::ProcessBestMatch() { ProcessMatch(*level->FindBestMatch(0, 0)); }

void GameManager::OnJewelLand() {
    if (poolManager->AllJewelsLanded() && !IsLanded() && swipingCount == 0) ProcessBestMatch();
}

// A landed piece looks for a match of its own, of which it takes the one that makes the best power-up.
Sequence GameManager::ProcessMatch_OnJewelLand(Ref<Kw_Jewel> jewel) {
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
        for (const Ref<Kw_Jewel>& piece : first.jewels)
            if (const Match* other = piece ? matchOf(*piece) : nullptr;
                other && rank(other->powerUp) > rank(best.powerUp))
                best = *other;
    start(ProcessMatchWait2(best, false));
}

bool GameManager::IsJewelInMatch(const Kw_Jewel& jewel) const {
    return level->CheckSquare(jewel.column, jewel.row);
}

// --- the settled board ---

bool GameManager::rests() {
    allowHint = true;
    setIsLanded(poolManager->AllJewelsLanded());
    return IsLanded() && map().flyingEleCount == 0;
}

void GameManager::handOver() {
    if (IsNeedToNextDisplay())
        MoveToNextDisplay();
    else if (!map().IsFly)
        StartAutoProcessCo(false);
}

void GameManager::setInProcessMatchCo(bool value) {
    isInProcessMatchCo_ = value;
    if (!value) CheckNoMoreMoves();
}

// --- one match ---

Sequence GameManager::ProcessMatchWait2(Match match, bool matchRepeat) {
    setInProcessMatchCo(true);
    const SequenceHandle run = start(clearMatch(std::move(match), matchRepeat));
    co_await run;
    setInProcessMatchCo(false);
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
        for (const Ref<Kw_Jewel>& piece : Pieces(match.jewels))
            if (piece && piece->powerUpType() == Kind::DYE) piece->OnHit(hit);
    if (rests() && GameMode() == Play && !map().IsFly) StartAutoProcessCo(false);
}

// The piece that turns into the power-up. The refill's help may want it beside another power-up.
Kw_Jewel* GameManager::choosePowerUpPiece(const Match& match) {
    if (match.powerUp == Kind::NONE || GameMode() == LevelCleared) return nullptr;
    const auto place = std::ranges::find_if(
        match.jewels, [&](const Ref<Kw_Jewel>& piece) { return piece->id == match.powerUpId; });
    if (place == match.jewels.end()) return nullptr;
    const auto besidePowerUp = [&](const Ref<Kw_Jewel>& piece) {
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

Sequence GameManager::clearMatch(Match match, bool matchRepeat) {
    match.jewels.resize(size_t(match.length));
    if (!isReady(match) || conveyoringCount > 0 || map().eventCountSkipJewelSwip != 0) co_return;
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

    // One may turn into a power-up, some go off, the rest clears.
    const Ref<Kw_Jewel> made = choosePowerUpPiece(match);
    Pieces powerUps, plain;
    int help = 0;
    const bool leaves = game().GetLeavesSpreadNumHander() > 0;
    for (const Ref<Kw_Jewel>& piece : match.jewels) {
        piece->HideTipes();
        piece->inMatch = piece->willBeDestroy = true;
        help += countsAsHelp(*piece);
        if (leaves && game().GetLeavesSpreadAtLocationHander(*level, piece->column, piece->row))
            match.IsLeavesSpread = true;
        if (piece == made) continue;
        piece->isToghtering = true;
        (goesOffInMatch(*piece) ? powerUps : plain).push_back(piece);
    }
    if (made) made->IsPoweruping = true;

    JewelHit hit;
    hit.IsLeavesSpread = match.IsLeavesSpread;
    JewelHit inPlace = hit;
    inPlace.IsProcessMatchBomb = inPlace.dontDestory = true;
    inPlace.powerup = int(match.powerUp);
    const bool upright = match.length > 1 && match.jewels[0]->column == match.jewels[1]->column;
    const bool horizontal = match.IsAuto && match.powerUp == Kind::LINE ? upright : LastMoveVertical;
    inPlace.horizontal = LastMoveVertical;

    const auto reached = std::make_shared<std::vector<int>>();  // the power-ups hit these cells anyway
    const auto fire = [&](const auto& chosen) {
        bool fired = false;
        if (made && !made->IsDestroyed && chosen(*made)) {
            made->OnHit(inPlace);
            fired = true;
        }
        JewelHit own = hit;
        own.IsProcessMatchBomb = true;
        for (const Ref<Kw_Jewel>& piece : powerUps) {
            if (!piece || !piece->inMatch || piece->IsDestroyed || !chosen(*piece)) continue;
            piece->isToghtering = false;
            addReachedCells(*piece, *reached);
            piece->OnHit(own);
            letGo(*piece);
            fired = true;
        }
        return fired;
    };
    const bool bombs = fire(isFreeBomb);
    if (bombs) co_await seconds(bombPause);
    co_await nextFrame();

    bool handedOn = false;
    if (matchRepeat && match.length > 0)
        if (const Match* next = level->FindBestMatch(0, 0); next->length > 0) {
            handedOn = true;
            ProcessMatch(*next);
        }

    Ref<SpriteRenderer> raised;  // in front of those that gather there
    bool gathered = false;
    if (made) {
        const Vec3 meetingPoint = made->object().position();
        cloneAt(EngineAssetManager::Instance().GetPrefab("synthesisMainJewelStart"), meetingPoint);
        if (made->PowerUp() == 0) raised = made->object().getInChildren<SpriteRenderer>();
        shiftOrder(raised, 1);
        int mission = 0;
        for (const Ref<Kw_Jewel>& piece : plain) {
            if (!piece || !piece->inMatch || !piece->inView() || piece->IsLocked()) continue;
            piece->SetAllowMove(false, false);
            if (piece->PowerUp() > 0) continue;
            piece->PlayResetAni();
            moveTo(piece->object(), meetingPoint.xy(), EleMoveParams().togetherTime * 1.5f);
            mission += takeForMission(*piece);
            gathered = true;
        }
        co_await seconds(gatherPause);
        if (made) {
            mission += takeForMission(*made);
            showMission(made->GetCurPos(), mission);
        }
    }

    const bool others = fire(goesOffInMatch);
    if (match.IsAuto && help > 0) queue("EVENT_FUUU_AUTOMATCH_POWERUP_USE", help);
    if (bombs || !others) {
        for (const Ref<Kw_Jewel>& piece : plain)
            if (piece && piece->inMatch && piece->inView() && !piece->IsLocked())
                piece->PlayAni("EffectAction_hszq2_A");
        co_await seconds(clearPause);
    }

    hit.ShowCrush = !gathered;
    hit.skipNeighborPos = reached;
    std::vector<KwVector2Int> missionCells;
    for (const Ref<Kw_Jewel>& piece : plain) {
        if (!piece || !piece->inMatch || piece->IsDestroyed) continue;  // something else was faster
        piece->isToghtering = false;
        if (takeForMission(*piece)) missionCells.push_back(piece->GetCurPos());
        piece->OnHit(hit);
        letGo(*piece);
    }
    if (!missionCells.empty()) showMission(middleOf(missionCells), int(missionCells.size()));
    co_await nextFrame();

    shiftOrder(raised, -1);
    if (made) {
        if (made->PowerUp() > 0) co_await seconds(secondPowerUp);
        if (made->column != -1 && made->row != -1) {
            CellHit birth;
            birth.jewel = made;
            birth.column = made->column;
            birth.row = made->row;
            birth.neighbors = true;
            birth.IsLeavesSpread = match.IsLeavesSpread;
            birth.IsSetPowerUp = int(match.powerUp);
            birth.horizontal = horizontal;
            OnHit(birth);
            if (match.IsAuto) queue("EVENT_FUUU_AUTOMATCH_POWERUP_FORM");
        }
        made->IsPoweruping = false;
        letGo(*made);
        co_await seconds(EleMoveParams().waitTimeAfterTogether);
    }

    co_await nextFrame();
    if (handedOn) co_return;
    if (rests() && GameMode() == Play) handOver();
    co_await nextFrame();
}

}  // namespace engine
