// What a hit does to a cell: covers shield all that is below them; otherwise the lawn spreads, the ground,
// the obstacle and what is around the cell are hit, and a new power-up appears, in this order.
#include "engine/board/block.h"
#include "engine/board/curtain_base.h"
#include "engine/board/kw_ghost.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/kw_teleporter.h"
#include "game/player/level_handle.h"

namespace game::LevelHandle {

using namespace engine;

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

void hitCovers(const Level& level, const CellHit& hit) {
    const int column = hit.column, row = hit.row;
    const KwMapData& map = KwMapData::Instance();
    if (Kw_Ghost* ghost = level.GetGhostAtLocation(column, row)) ghost->OnHit(hit.powerup);
    CurtainBase::HitAt(column, row);
    if (EleCoverBase* cover = map.GetEleCoverBaseAtLocation(column, row)) cover->OnHit(hit.is_effect_hit);
    bus().PushSynchronizationEvent("EVENT_BOSS_HIT", hit.powerup, column, row);
}

void spreadLawn(Level& level, const CellHit& hit) {
    const auto type = GameEnum::cellType(KwMapData::Instance().GetCellType(hit.column, hit.row));
    if (hit.IsLeavesSpread && type != GameEnum::cellType::NONE_TRANS &&
        !level.CanLeavesSpreadAtLocation(hit.column, hit.row))
        bus().PushSynchronizationEvent("EVENT_ADD_PIECE", GameEnum::itemType::SPREAD, hit.column, hit.row);
}

// Falling obstacles shield the ground below them, but not while they clear themselves.
void hitGround(const Level& level, const Kw_Jewel* piece, const CellHit& hit) {
    const bool shielded = piece && piece->IsSpecialJewel() && !piece->IsFruit &&
                          !(piece->IsBlock() && piece == hit.jewel.get());
    if (shielded || level.IsCellLocked(hit.column, hit.row)) return;
    if (UnderGroundEle* ground = KwMapData::Instance().GetUnderGroundAtLocation(hit.column, hit.row))
        ground->OnHit(hit.jewel.get(), hit.powerup);
}

BlockHit blockHit(const CellHit& hit) {
    BlockHit result;
    result.jewel = hit.jewel;
    result.powerup = hit.powerup;
    result.column = hit.column;
    result.row = hit.row;
    result.effectHit = hit.is_effect_hit;
    result.mortalStrikeIndex = hit.mortalStrikeIndex;
    result.effHitIndex = hit.effectIndex;
    return result;
}

bool hitContents(const Level& level, Kw_Jewel* piece, const CellHit& hit) {
    if (Block* block = level.GetBlockAtLocation(hit.column, hit.row)) {
        block->OnHit(blockHit(hit));
        return true;
    }
    const bool obstacle =
        piece && (piece->IsLilipad || piece->isSewageTank || piece->isMysterBox || piece->IsBlock());
    if (!obstacle || piece->ThroughTeleporter || piece == hit.jewel.get()) return true;
    JewelHit own;
    own.target = hit.jewel;
    piece->OnHit(own);
    return false;
}

void strike(const Level& level, const LifeRef<Kw_Jewel>& piece, const CellHit& hit) {
    BlockHit blow = blockHit(hit);
    blow.effHitIndex = -1;
    if (Block* top = level.GetTopBlockAtLocationInView(hit.column, hit.row)) top->OnHit(blow);
    if (Block* middle = level.GetMiddleBlockAtLocationInView(hit.column, hit.row)) middle->OnHit(blow);
    if (!piece) return;
    JewelHit own;
    own.is_effect_hit = true;
    own.powerup = hit.powerup;
    own.IsLeavesSpread = hit.IsLeavesSpread;
    own.PlaySound = false;
    own.mortalStrikeIndex = hit.mortalStrikeIndex;
    piece->OnHit(own);
}

void makePowerUp(Kw_Jewel& jewel, const CellHit& hit) {
    jewel.object().setActive(true);
    PowerUpMaking how;
    how.collect = how.newObject = true;
    jewel.SetPowerUp(hit.IsSetPowerUp, hit.horizontal, how);
    jewel.IsPoweruping = false;

    using GameEnum::powerUpType;
    constexpr struct {
        powerUpType kind;
        VavaraZodadaData::Task task;
    } tasks[] = {{powerUpType::LINE, VavaraZodadaData::lineMade},
                 {powerUpType::BOMB, VavaraZodadaData::bombMade},
                 {powerUpType::WIND_MILL, VavaraZodadaData::windmillMade},
                 {powerUpType::MISSILE, VavaraZodadaData::missileMade}};
    for (const auto& row : tasks)
        if (int(row.kind) == hit.IsSetPowerUp) VavaraZodadaData::Instance().AddTasksNumList(row.task, 1);
}

}  // namespace

bool OnHit(GameManager& gm, const CellHit& hit) {
    Level& level = *gm.level;
    const int column = hit.column, row = hit.row;
    if (level.IsBeCover(column, row) || KwMapData::Instance().GetEleCoverBaseAtLocation(column, row)) {
        hitCovers(level, hit);
        return true;
    }
    spreadLawn(level, hit);
    Kw_Jewel* piece = level.GetJewel(column, row, true);
    hitGround(level, piece, hit);

    const bool mortal = hit.mortalStrikeIndex != -1;
    const bool goesOn = !mortal && hitContents(level, piece, hit);
    if (mortal) strike(level, piece, hit);
    if (goesOn && hit.neighbors && hit.hitNeighborAndRope && !hit.is_effect_hit)
        gm.HitNeighbor(hit.jewel.get(), column, row, hit.powerup, hit.skipNeighborPos);
    if (hit.IsSetPowerUp > 0 && hit.jewel) makePowerUp(*hit.jewel, hit);
    if (hit.hitNeighborAndRope) gm.RopesHit(column, row, mortal);
    return goesOn;
}

}  // namespace game::LevelHandle
