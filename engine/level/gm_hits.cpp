// How hits reach what lies on the board. Pieces take theirs themselves; everything else in a cell belongs to
// the game, whose handler calls back for what is around the cell.
#include "engine/board/block.h"
#include "engine/board/curtain_base.h"
#include "engine/board/kw_ghost.h"
#include "engine/core/item_type.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/kw_teleporter.h"

namespace engine {

// Only what the player sees is hit.
static bool canBeHit(int column, int row) {
    const KwMapData& map = KwMapData::Instance();
    return map.onBoard(column, row) && map.isShown(row);
}

bool GameManager::OnHit(const CellHit& hit) {
    return canBeHit(hit.column, hit.row) && OnHitEvent && OnHitEvent(*this, hit);
}

void GameManager::HitNeighbor(Kw_Jewel* jewel, int column, int row, int powerup,
                              const CellKeys& skipNeighborPos) {
    const KwMapData& map = KwMapData::Instance();
    const LifeRef<Kw_Jewel> from = jewel;
    for (KwVector2Int offset : GameDefine::NEIGHBOR_OFFSET) {
        const int c = column + offset.x, r = row + offset.y;
        if (!canBeHit(c, r)) continue;
        if (skipNeighborPos &&
            std::ranges::find(*skipNeighborPos, Utils::Coordinate2Int(c, r)) != skipNeighborPos->end())
            continue;
        EleCoverBase* cover = map.GetEleCoverBaseAtLocation(c, r);
        if (!cover && !level->IsBeCover(c, r)) hitNeighborCell(from, {c, r}, powerup);
        if (Kw_Ghost* ghost = level->GetGhostAtLocation(c, r); ghost && ghost->neighbors)
            ghost->OnHit(powerup);
        if (cover) cover->OnHit(false);
        CurtainBase::HitAt(c, r);
    }
}

void GameManager::hitNeighborCell(const LifeRef<Kw_Jewel>& from, KwVector2Int cell, int powerup) {
    if (Block* block = level->GetBlockAtLocation(cell.x, cell.y)) {
        // A chain lets the hit through to what it holds.
        if (block->itemType == GameEnum::itemType::CHAIN)
            block = level->GetMiddleBlockAtLocationInView(cell.x, cell.y);
        BlockHit hit;
        hit.jewel = from;
        hit.neighborHit = true;
        hit.powerup = powerup;
        hit.column = cell.x;
        hit.row = cell.y;
        if (block) block->OnHit(hit);
        return;
    }
    Kw_Jewel* piece = level->GetJewel(cell.x, cell.y, true);
    if (!piece || !piece->CanBeHitByNeighbor() || piece->ThroughTeleporter) return;
    JewelHit hit;
    hit.target = from;
    piece->OnHit(hit);
}

void GameManager::RopesHit(int col, int row, bool mortalStrike) {
    const KwMapData& map = KwMapData::Instance();
    if (!map.ExistRope()) return;
    for (Rope* rope : {map.GetRopeInView(col, row, true), map.GetRopeInView(col, row, false),
                       map.GetRopeInView(col, row - 1, true), map.GetRopeInView(col - 1, row, false)})
        if (rope) rope->OnHit(mortalStrike);
}

Kw_Jewel* GameManager::SpawnAJewel(int col, int row) {
    Kw_Jewel* piece = poolManager->GetPooledJewel(poolManager->GetRandomColorStr({}, true), nullptr);
    if (!piece) return nullptr;
    piece->object().setActive(true);
    piece->SetCoordinate(col, row);
    piece->object().setPosition({float(col), float(row)});
    piece->IsButterflyAttack = false;
    piece->IsLanded = true;
    piece->PlayAni("Appear");
    return piece;
}

}  // namespace engine
