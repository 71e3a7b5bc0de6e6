#include "engine/pieces/fly_tnt.h"

#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/cell_highlights.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void FlyTNTWithLine(Vec3 endPosition, std::string_view color, int col, int row, bool IsLeavesSpread) {
    playSound("SilverExplodeSound");
    GameManager& controller = *GameManager::current;
    for (const bool horizontal : {true, false})
        for (const int side : {0, 1, -1}) {
            const KwVector2Int off = horizontal ? KwVector2Int{0, side} : KwVector2Int{side, 0};
            const KwVector2Int cell = KwVector2Int{col, row} + off;
            if (KwMapData::Instance().onBoard(cell.x, cell.y))
                controller.HintAllInLine(endPosition + Vec3(float(off.x), float(off.y)), color, cell.x,
                                         cell.y, IsLeavesSpread, horizontal);
        }
}

Sequence FlyTNTExplosion(int column, int row, bool IsLeavesSpread, Vec3 pos, bool spawnBoom) {
    GameManager& controller = *GameManager::current;
    KwMapData& map = KwMapData::Instance();
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    const std::vector<KwVector2Int> area = controller.level->GetBombSquarePos(column, row, 5);
    CellHighlights::CellHighlightEffect(area);
    playSound("GoldExplodeSound");
    if (Object* blast = EngineAssetManager::Instance().GetGameObject("FlyTNTExplosion", true)) {
        blast->setPosition(pos);
        blast->setActive(true);
    }
    if (!IsLeavesSpread) IsLeavesSpread = map.GetLeavesSpreadAtLocationBomb(column, row);

    for (const KwVector2Int cell : area) {
        LifeRef<Kw_Jewel> piece = askPieces(&PoolManager::GetJewelAtLocation, cell.x, cell.y);
        const bool open = !askLevel(&Level::GetBlockAtLocation, cell.x, cell.y) &&
                          !map.GetEleCoverBaseAtLocation(cell.x, cell.y) &&
                          !map.GetRecurtainAtLocation(cell.x, cell.y) &&
                          !askLevel(&Level::IsBeCover, cell.x, cell.y);
        if (open && piece) {
            if (piece->powerUpType() == Kind::BOMB) co_await nextFrame();
            if (!piece || piece->orbShooting) continue;
            JewelHit hit;
            hit.is_effect_hit = true;
            hit.IsLeavesSpread = IsLeavesSpread;
            piece->OnHit(hit);
        } else {
            CellHit hit;
            hit.column = cell.x;
            hit.row = cell.y;
            hit.powerup = int(Kind::BOMB);
            hit.is_effect_hit = true;
            hit.IsLeavesSpread = IsLeavesSpread;
            controller.OnHit(hit);
            co_await nextFrame();
        }
    }
    if (IsLeavesSpread && !game().leavesBlockedAt(column, row))
        push("EVENT_ADD_PIECE", GameEnum::itemType::SPREAD, column, row);
    noFalls.release();
    queue("PROCESS_MATCH");
    if (!spawnBoom) co_return;
    co_await endOfFrame();
    if (Kw_Jewel* piece = controller.SpawnAJewel(column, row)) piece->SetPowerUp(int(Kind::BOMB), false);
}

}  // namespace engine
