#include "engine/level/match_run.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

KwMapData& map() { return KwMapData::Instance(); }

bool isFreeBomb(const Kw_Jewel& piece) { return piece.powerUpType() == Kind::BOMB && !piece.IsLocked(); }

// The others have no effect without a partner, and clear like plain pieces.
bool goesOff(const Kw_Jewel& piece) {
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

// Adds the cells that a power-up will hit by itself.
void addReachedCells(const Kw_Jewel& piece, std::vector<int>& keys) {
    const auto add = [&](KwVector2Int cell) {
        if (map().onBoard(cell.x, cell.y)) keys.push_back(Utils::Coordinate2Int(cell));
    };
    if (piece.powerUpType() == Kind::BOMB)
        for (KwVector2Int offset : GameDefine::BOOB_EFFECT_OFFSET) add(piece.GetCurPos() + offset);
    if (piece.powerUpType() != Kind::LINE) return;
    if (piece.Horizontal)
        for (int column = 0; column < map().col; ++column) add({column, piece.row});
    else
        for (int row = map().bottom; row <= map().top; ++row) add({piece.column, row});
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

// Something else may have taken it since it was marked.
bool isStillMarked(const LifeRef<Kw_Jewel>& piece) { return piece && piece->inMatch && !piece->IsDestroyed; }

// A piece that its match didn't clear goes on living where it stands.
void letGo(Kw_Jewel& piece) {
    if (piece.IsDestroyed) return;
    piece.IsPoweruping = false;
    leaveMatch(piece);
}

}  // namespace

bool isReady(const Match& match) {
    return std::ranges::all_of(match.jewels, [](const LifeRef<Kw_Jewel>& piece) {
        return piece && (piece->IsLanded || piece->IsBouncing) && !piece->swiping && !piece->IsPoweruping;
    });
}

KwVector2Int middleOf(std::vector<KwVector2Int> cells) {
    const auto straight = [&](int KwVector2Int::*same, int KwVector2Int::*along) {
        const int first = cells[0].*same;
        if (std::ranges::any_of(cells, [&](KwVector2Int c) { return c.*same != first; })) return false;
        std::ranges::sort(cells, {}, along);
        return true;
    };
    const bool line =
        straight(&KwVector2Int::x, &KwVector2Int::y) || straight(&KwVector2Int::y, &KwVector2Int::x);
    return cells[line ? cells.size() / 2 : 0];
}

MatchRun::MatchRun(const Match& match, Kw_Jewel* becomesPowerUp, bool horizontal)
    : made(becomesPowerUp), kind_(match.powerUp), lineHorizontal_(horizontal) {
    // Lines of cascades clear across the match, those of swaps along the swap.
    if (match.IsAuto && match.length > 1)
        lineHorizontal_ = match.jewels[0]->column == match.jewels[1]->column;
    for (const LifeRef<Kw_Jewel>& piece : match.jewels) {
        piece->HideTipes();
        piece->inMatch = piece->willBeDestroy = true;
        if (match.IsAuto) help += piece->IsPowerupCanBeTap();
        if (piece == made) continue;
        piece->isToghtering = true;
        (goesOff(*piece) ? powerUps_ : plain_).push_back(piece);
    }
    if (made) made->IsPoweruping = true;

    hit_.IsLeavesSpread = match.IsLeavesSpread;
    inPlace_ = hit_;
    inPlace_.IsProcessMatchBomb = inPlace_.dontDestory = true;
    inPlace_.powerup = int(kind_);
    inPlace_.horizontal = horizontal;
}

bool MatchRun::fire(bool (*chosen)(const Kw_Jewel&)) {
    bool fired = false;
    if (made && !made->IsDestroyed && chosen(*made)) {
        made->OnHit(inPlace_);
        fired = true;
    }
    JewelHit hit = hit_;
    hit.IsProcessMatchBomb = true;
    for (const LifeRef<Kw_Jewel>& piece : powerUps_) {
        if (!isStillMarked(piece) || !chosen(*piece)) continue;
        piece->isToghtering = false;
        addReachedCells(*piece, *reached_);
        piece->OnHit(hit);
        letGo(*piece);
        fired = true;
    }
    return fired;
}

bool MatchRun::fireBombs() { return fire(isFreeBomb); }
bool MatchRun::fireOthers() { return fire(goesOff); }

void MatchRun::gather() {
    const Vec3 meetingPoint = made->object().position();
    cloneAt(EngineAssetManager::Instance().GetPrefab("synthesisMainJewelStart"), meetingPoint);
    if (made->PowerUp() == 0) raised_ = made->object().getInChildren<SpriteRenderer>();
    if (raised_) ++raised_->order;
    mission_ = takeForMission(*made);
    for (const LifeRef<Kw_Jewel>& piece : plain_) {
        if (!isStillMarked(piece) || !piece->inView() || piece->IsLocked()) continue;
        piece->SetAllowMove(false, false);
        if (piece->PowerUp() > 0) continue;
        piece->PlayResetAni();
        moveTo(piece->object(), meetingPoint.xy(), EleMoveParams().togetherTime * 1.5f);
        mission_ += takeForMission(*piece);
        hit_.ShowCrush = false;
    }
    showMission(made->GetCurPos(), mission_);
}

void MatchRun::swell() {
    for (const LifeRef<Kw_Jewel>& piece : plain_)
        if (isStillMarked(piece) && piece->inView() && !piece->IsLocked())
            piece->PlayAni("EffectAction_hszq2_A");
}

void MatchRun::clear() {
    hit_.skipNeighborPos = reached_;
    std::vector<KwVector2Int> collected;
    for (const LifeRef<Kw_Jewel>& piece : plain_) {
        if (!isStillMarked(piece)) continue;
        piece->isToghtering = false;
        if (takeForMission(*piece)) collected.push_back(piece->GetCurPos());
        piece->OnHit(hit_);
        letGo(*piece);
    }
    if (!collected.empty()) showMission(middleOf(collected), int(collected.size()));
}

CellHit MatchRun::birth() const {
    CellHit hit;
    hit.jewel = made;
    hit.column = made->column;
    hit.row = made->row;
    hit.neighbors = true;
    hit.IsLeavesSpread = hit_.IsLeavesSpread;
    hit.IsSetPowerUp = int(kind_);
    hit.horizontal = lineHorizontal_;
    return hit;
}

void MatchRun::end() {
    if (raised_) --raised_->order;
    if (!made) return;
    made->IsPoweruping = false;  // it can be used again, also when another piece took its place
    letGo(*made);
}

}  // namespace engine
