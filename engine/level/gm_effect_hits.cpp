// What power-ups hit, and in which rhythm: lines sweep outwards, bombs clear a square, missiles a cross, the
// largest effects run over the whole board in rings. The cells stay locked while they are worked on, so that
// nothing falls into the effect. All of them end with a look for matches.
#include <cmath>

#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/level/line_effect_control.h"
#include "engine/pieces/cell_locks.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

KwMapData& map() { return KwMapData::Instance(); }

// Effects are numbered, so that an obstacle of several cells takes one hit from each.
int effectNumber(int given) { return given == -1 ? ++map().effectHitIndex : given; }

// Builds the hit for whatever lies in a cell. It carries the coordinates and the effect number,
// which the piece version below does without.
CellHit effectHit(const LifeRef<Kw_Jewel>& from, KwVector2Int cell, Kind kind, bool leaves, int effect) {
    CellHit hit;
    hit.jewel = from;
    hit.column = cell.x;
    hit.row = cell.y;
    hit.powerup = int(kind);
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = leaves;
    hit.effectIndex = effect;
    return hit;
}

JewelHit effectHit(const LifeRef<Kw_Jewel>& from, Kind kind, bool leaves) {
    JewelHit hit;
    // Despite the field's name, this is the piece the hit comes from, not the one struck. It may
    // be null, as the missile and whole-board effects pass no piece.
    hit.target = from;
    hit.powerup = int(kind);
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = leaves;
    return hit;
}

// Something lies over the cell that takes every hit.
bool isUnderCover(KwVector2Int cell) {
    return map().GetEleCoverBaseAtLocation(cell.x, cell.y) || map().GetRecurtainAtLocation(cell.x, cell.y);
}

// A piece that is being shot at or cleared already takes no further hits.
bool takesEffects(const Kw_Jewel& piece) { return !piece.orbShooting && !piece.inMatch; }

}  // namespace

// --- lines ---

Sequence GameManager::LineExplosion(LifeRef<Kw_Jewel> jewel, KwVector2Int center, Ref<LineEffectControl> beam,
                                    bool horizontal, bool IsLeavesSpread, int effectHitIndex) {
    struct Side {
        int way;
        bool leaves;  // carried on from cell to cell
        bool ended = false, outside = false;
        KwVector2Int cell;  // that the sweep has reached
    };
    // The length comes from the constants, not from the size of the current board, so a sweep can
    // run past the edge. hitCellByLine lets such cells pass without a hit.
    const int reach = horizontal ? GameDefine::CACHE_COL : GameDefine::MAX_SINGLE_ROW;
    // Drawn once for the whole line, so both sides share the number. A caller that passes its own
    // number joins this line to a larger effect.
    const int effect = effectNumber(effectHitIndex);
    const bool leaves = IsLeavesSpread || map().GetLeavesSpreadAtLocationBomb(center.x, center.y);
    // Both sides start with the same answer about leaves, then each keeps its own: leaves picked
    // up on the left do not spread to the right.
    Side sides[] = {{-1, leaves}, {1, leaves}};
    CellLocks locks;
    // Starts at 1, so the centre itself is neither hit nor locked here; that is left to the
    // caller.
    for (int i = 1; i < reach; ++i) {
        // Both cells of a step are locked before either is hit, so a hit on one side cannot open
        // the other to falling pieces. Locks are added even beyond the point where a side has
        // ended.
        for (Side& side : sides) {
            const int far = side.way * i;
            const KwVector2Int cell = center + (horizontal ? KwVector2Int{far, 0} : KwVector2Int{0, far});
            locks.add(cell);
            side.outside = side.way < 0 ? cell.y < 0 : cell.y >= GameDefine::MAX_SINGLE_ROW;
            // An ended side keeps the cell that stopped it, while the loop goes on for the other
            // side.
            if (!side.ended) side.cell = cell;
        }
        for (Side& side : sides) {
            if (side.ended) continue;
            side.ended = !hitCellByLine(jewel, side.cell, side.leaves, effect);
            // Reached once per side, because ended sides are skipped from the next step on. The
            // flag is true for the side with growing coordinates.
            if (beam && side.ended) beam->StopEffect(side.way > 0, side.cell);
        }
        if (!sides[0].outside || !sides[1].outside) co_await seconds(lineStepTime);
        if (i == 2 || i == 3) PhoneVibrateInMatch(2);
    }
    // The locks belong to this coroutine, so this wait keeps the whole line closed a little longer
    // before they are dropped.
    co_await seconds(0.12);
}

// False where the sweep ends: at a lily pad that cuts lines off. `leaves` tells whether they spread along.
bool GameManager::hitCellByLine(const LifeRef<Kw_Jewel>& from, KwVector2Int cell, bool& leaves, int effect) {
    // Off the board counts as going on; nothing is hit and the leaves stay as they were.
    if (!map().onBoard(cell.x, cell.y)) return true;
    Kw_Jewel* piece = poolManager->GetJewelAtLocationInView(cell.x, cell.y);
    const bool cover = map().GetEleCoverBaseAtLocation(cell.x, cell.y);
    const bool curtain = map().GetRecurtainAtLocation(cell.x, cell.y);
    const bool covered = level->IsBeCover(cell.x, cell.y);
    // Worked out before the hit, which may destroy the pad or remove what lies over it. A cutting
    // pad lets the sweep pass if it is already destroyed, or if both a cover and a curtain lie
    // over it.
    const bool goesOn =
        !piece || !piece->IsLilipad || !piece->IsCutOff || piece->IsDestroyed || (cover && curtain);
    const bool hasLeaves = game().GetLeavesSpreadAtLocationOneHander(cell.x, cell.y);
    const bool open = piece && !cover && !curtain && !covered;
    // In a closed cell without leaves of its own, the spread survives only if the cell is not
    // covered and holds no block.
    if (!open && !hasLeaves) leaves = leaves && !covered && !level->GetBlockAtLocation(cell.x, cell.y);
    // When the piece cannot be reached, the cell takes the hit instead. This also holds for empty
    // cells and for pieces that are already destroyed.
    if (!open || piece->IsDestroyed || level->GetTopBlockAtLocationInView(cell.x, cell.y)) {
        OnHit(effectHit(from, cell, Kind::LINE, leaves, effect));
        return goesOn;
    }
    // A locked piece or a lily pad ends the spread. Otherwise it carries on or begins here: if
    // leaves is false and this cell has some, it turns true, and the next cell of this side
    // receives it too.
    leaves = !piece->IsLocked() && !piece->IsLilipad && (leaves || hasLeaves);
    if (takesEffects(*piece)) {
        JewelHit hit = effectHit(from, Kind::LINE, leaves);
        hit.PlaySound = false;
        piece->OnHit(hit);
    }
    return goesOn;
}

// --- bombs ---

Sequence GameManager::BoomExplosion(BoomArea area) {
    const KwVector2Int center{area.column, area.row};
    const int effect = effectNumber(area.effectHitIndex);
    bool leaves = area.isLeavesSpread;
    // This hit is sent with -1 and not with the number of the blast, and before the leaves under
    // the centre are taken into account.
    if (area.isGameOnHit) OnHit(effectHit(area.jewel, center, Kind::BOMB, leaves, -1));
    leaves = leaves || map().GetLeavesSpreadAtLocationBomb(center.x, center.y);

    const bool combined = area.powerUp == int(Kind::COMBIN_BOMB);
    const auto cells = map().GetNeighborCellsBombDiamond(center.x, center.y, combined);
    // Held until the coroutine ends, so across the frames waited for in the loop and the pause at
    // the end.
    const CellLocks locks(cells);
    for (const KwVector2Int cell : cells) {
        // A life reference, because the wait below gives the piece time to disappear; it is asked
        // again before the hit.
        const LifeRef<Kw_Jewel> piece = askPieces(&PoolManager::GetJewelAtLocation, cell.x, cell.y);
        if (!piece || piece->IsDestroyed || isUnderCover(cell) || level->IsBeCover(cell.x, cell.y) ||
            level->GetBlockAtLocation(cell.x, cell.y)) {
            OnHit(effectHit(area.jewel, cell, Kind::BOMB, leaves, effect));
            continue;
        }
        // A bomb caught in a plain blast goes off a frame later than the pieces before it. The
        // combined blast does not wait.
        if (!combined && piece->GetJewelPowerUp() == Kind::BOMB) co_await nextFrame();
        if (piece && takesEffects(*piece)) piece->OnHit(effectHit(area.jewel, Kind::BOMB, leaves));
    }
    if (leaves && !game().leavesBlockedAt(center.x, center.y))
        push("EVENT_ADD_PIECE", GameEnum::itemType::SPREAD, center.x, center.y);
    co_await seconds(0.2);
}

// --- missiles ---

Sequence GameManager::MissileCrossHit(LifeRef<Kw_Jewel> jewel, KwVector2Int center, bool IsLeavesSpread) {
    co_await seconds(0.1);
    // One number for all five cells, so an obstacle that lies under several arms of the cross can
    // tell that they belong together.
    const int effect = effectNumber(-1);
    OnHit(effectHit(jewel, center, Kind::MISSILE, IsLeavesSpread, effect));
    for (KwVector2Int offset : {KwVector2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        HitOnePosition(jewel.get(), center.x + offset.x, center.y + offset.y, IsLeavesSpread, effect);
    queue("PROCESS_MATCH");
    // Only the centre is locked, and only once the hits are out; the lock lasts for the pause that
    // follows.
    const CellLocks lock({&center, 1});
    co_await seconds(0.2);
}

// Chooses who takes the hit in one cell: the piece if it is open and ready, otherwise the cell.
// Only the cell hit carries the effect number.
void GameManager::HitOnePosition(Kw_Jewel* jewel, int column, int row, bool isLeavesSpread,
                                 int effectHitIndex) {
    const KwVector2Int cell{column, row};
    if (!map().onBoard(column, row)) return;
    const bool boss = map().beCover.get(column, row);
    if (!isUnderCover(cell) && !boss) {
        // Covered, but with no boss, cover or curtain to take the hit: the cell is left alone.
        if (level->IsBeCover(column, row)) return;
        Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtLocation, column, row);
        // An empty cell, a block, or a piece already being shot or cleared falls through to the
        // cell hit below.
        if (piece && takesEffects(*piece) && !level->GetBlockAtLocation(column, row))
            return piece->OnHit(effectHit(jewel, Kind::MISSILE, isLeavesSpread));
    }
    OnHit(effectHit(jewel, cell, Kind::MISSILE, isLeavesSpread, effectHitIndex));
}

// Launches them one after another; the game flies them to targets of its choice. The first one that carries
// something also hits the cells around its start.
Sequence GameManager::AddMissileAttack(std::string color, Vec3 pos, KwVector2Int cell,
                                       std::shared_ptr<const Missileinfo> info, int missileCount) {
    // With missileCount 3 and the doubling on, four are launched; index 3 is the extra one and
    // flies without a load.
    const int count = missileCount + (game().IsDoubleMissile() ? 1 : 0);
    for (int i = 0; i < count; ++i) {
        if (i > 0) co_await seconds(betweenShots);
        Object* made = EngineAssetManager::Instance().GetGameObject("missileEffectPrefab", false);
        if (!made) continue;
        map().lastFlyEleTime = gameClock().now();
        // Counted before the missile is handed over, so the board knows at once that something is
        // in the air. It is not lowered in this function.
        ++map().flyingEleCount;
        const Ref<Object> missile = made;
        if (auto* picture = made->getInChildren<SpriteRenderer>(true))
            picture->picture =
                TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(color), Kind::MISSILE);
        made->setPosition(pos);
        const bool leaves = game().Level_GetLeavesSpreadAtLocation(cell.x, cell.y);
        if (i == 0 && info && info->type != GameEnum::missileType::CLONE) {
            cloneAt(EngineAssetManager::Instance().GetPrefab("rocketLaunchCross"), pos);
            // Runs beside this coroutine. Its own first pause is as long as the wait below, so the
            // cross strikes at about the time this missile leaves.
            start(MissileCrossHit(nullptr, cell, leaves));
            co_await seconds(0.1);
        }
        std::shared_ptr<const Missileinfo> load = info;
        if (info && i >= missileCount) {
            // The load is shared by the other missiles, so the type is changed on a copy.
            auto plain = std::make_shared<Missileinfo>(*info);
            plain->type = GameEnum::missileType::NORMAL;
            load = plain;
        }
        push("EVENT_MISSILE_ATTACK", missile, leaves, recordValue(load));
        PhoneVibrateInMatch(2);
    }
}

// --- the whole board ---

Sequence GameManager::HitAllCellByDistance(KwVector2Int center, bool IsLeavesSpread, int effHitIndex) {
    constexpr float ringWidth = 0.6f;
    // Both holds are released by hand before the look for matches. Left to the end of the
    // coroutine, they would still be in force during it.
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    BusyFlag hitting(&KwMapData::hitingAll);
    const auto distance = [center](int column, int row) {
        return std::hypot(float(column - center.x), float(row - center.y));
    };
    const int columns = map().col, bottom = map().bottom, top = map().top;
    // The effect takes the same time on small boards.
    constexpr int last = GameDefine::MAX_SINGLE_ROW - 1;
    // Measured to the corners of a full-sized square, from wherever the centre lies.
    float farthest = 1;
    for (int column : {0, last})
        for (int row : {bottom, bottom + last}) farthest = std::max(farthest, distance(column, row));
    // Below zero, so that the centre, at distance 0, falls into the first ring. That ring takes
    // the centre and its four direct neighbours; the next, up to 1.6, takes the diagonal ones at
    // about 1.41.
    float inner = -1;
    // Running one ring width past the farthest corner makes sure that the last ring still reaches
    // it.
    for (float outer = 1; outer <= farthest + ringWidth; outer += ringWidth) {
        for (int column = 0; column < columns; ++column)
            for (int row = bottom; row <= top; ++row)
                if (const float d = distance(column, row); d > inner && d <= outer)
                    HitOnePosition(nullptr, column, row, IsLeavesSpread, effHitIndex);
        inner = outer;
        co_await seconds(0.05);
    }
    noFalls.release();
    hitting.release();
    ProcessBestMatch();
}

// The map is taken by value, because the coroutine reads it again after each pause, when the
// caller's copy may be gone.
Sequence GameManager::HitAllCell(KwMapData::WaveMap jewelMap, int startNumberMax, bool IsLeavesSpread,
                                 int effHitIndex) {
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    BusyFlag hitting(&KwMapData::hitingAll);
    // Waves count from 2 up to and including startNumberMax; cells with a smaller number are not
    // hit.
    for (int wave = 2; wave <= startNumberMax; ++wave) {
        HitCellByValue(jewelMap, wave, IsLeavesSpread, effHitIndex);
        co_await seconds(0.1);
    }
    noFalls.release();
    hitting.release();
    ProcessBestMatch();
}

// Rows in the wave map count from the bottom of the shown part: with bottom at 3, entry 2 stands
// for board row 5. Entries above the top are passed over.
void GameManager::HitCellByValue(const KwMapData::WaveMap& jewelMap, int value, bool IsLeavesSpread,
                                 int effHitIndex) {
    for (size_t column = 0; column < jewelMap.size(); ++column)
        for (size_t row = 0; row < jewelMap[column].size(); ++row)
            if (const int boardRow = map().bottom + int(row);
                jewelMap[column][row] == value && boardRow <= map().top)
                HitOnePosition(nullptr, int(column), boardRow, IsLeavesSpread, effHitIndex);
}

}  // namespace engine
