// The part of Level that chooses pieces and cells for effects, and tells where pieces fall.
#include "engine/board/drop_route.h"
#include "engine/board/level.h"
#include "engine/board/random_pieces.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/base/random.h"

namespace engine {

namespace {

std::vector<KwVector2Int> cellsOf(const CellList& list) {
    std::vector<KwVector2Int> cells;
    for (BoardView::Index i : list) cells.push_back(BoardView::cell(i));
    return cells;
}

}  // namespace

Kw_Jewel* Level::jewelAt(BoardView::Index i) const {
    if (i < 0) return nullptr;
    const KwVector2Int cell = BoardView::cell(i);
    return GetJewel(cell.x, cell.y, true);
}

Kw_Jewel* Level::GetRandomNonePowerUpJewel() {
    return jewelAt(findRandomPlainPiece(view(Parts::all), Random::shared()));
}
Kw_Jewel* Level::GetRandomPowerUpJewel() {
    return jewelAt(findRandomPowerUpPiece(view(Parts::all), Random::shared()));
}

std::vector<PropsTargetJewel> Level::propsTargets(const CellList& cells) const {
    std::vector<PropsTargetJewel> targets;
    for (BoardView::Index i : cells) targets.push_back({.jewel = jewelAt(i)});
    return targets;
}
std::vector<PropsTargetJewel> Level::GetRandomNonePowerUpJewelListAvoidClose(int num) {
    return propsTargets(findPlainPiecesApart(view(Parts::all), num, Random::shared()));
}
std::vector<PropsTargetJewel> Level::GetRandomNonePowerUpJewelList(int number, bool noSection) {
    return propsTargets(findPlainPieces(view(Parts::all), number, noSection, Random::shared()));
}

std::vector<KwVector2Int> Level::GetBombSquarePos(int c, int r, int lenghtOfSide) const {
    BoardView size;
    size.columns = Columns, size.rows = Rows;
    return cellsOf(findSquareAround(size, {c, r}, lenghtOfSide));
}

// --- throws ---

Level::EjectTargets Level::reserve(const ThrowTargets& targets, int ejectIndex) {
    EjectTargets chosen;
    for (BoardView::Index i : targets.jewels) {
        Kw_Jewel* jewel = jewelAt(i);
        jewel->IsEjecting = true;
        jewel->EjectIndex = ejectIndex;
        SetTrophyRejectFlag(jewel->column, jewel->row, true);
        chosen.jewels.emplace_back(jewel);
    }
    chosen.emptyCells = cellsOf(targets.emptyCells);
    for (KwVector2Int cell : chosen.emptyCells) SetTrophyRejectFlag(cell.x, cell.y, true);
    return chosen;
}

Level::EjectTargets Level::GetEleRejectTarget(int num, int ejectIndex) {
    return reserve(findThrowTargets(view(Parts::all), num, Random::shared()), ejectIndex);
}

Level::EjectTargets Level::GetEleRejectTargetNotOnSpawnPath(int num, int ejectIndex) {
    return reserve(findThrowTargetsOffEntries(view(Parts::all), num, GetCellListCanDrop(), Random::shared()),
                   ejectIndex);
}

Level::EjectTargets Level::GetRandomDropPosJewel(int num, int ejectIndex) {
    const KwMapData& map = KwMapData::Instance();
    std::vector<const GravityInfo*> entries;
    for (KwVector2Int cell : GetCellListCanDrop()) entries.push_back(map.GetGravityInfo(cell.x, cell.y));
    return reserve(findThrowTargetsNearEntries(view(Parts::all), num, entries, Random::shared()), ejectIndex);
}

void Level::ClearEleRejectFlag(const EjectTargets& targets) {
    for (const Ref<Kw_Jewel>& jewel : targets.jewels) {
        if (!jewel) continue;
        jewel->IsEjecting = false;
        SetTrophyRejectFlag(jewel->column, jewel->row, false);
    }
    for (KwVector2Int cell : targets.emptyCells) SetTrophyRejectFlag(cell.x, cell.y, false);
}

// --- falls ---

std::vector<KwVector2Int> Level::GetCellListCanDrop() const {
    std::vector<KwVector2Int> cells;
    for (const auto& [key, spawn] : levData->spawnDict) cells.push_back(spawn->GetCurPos());
    for (const GravityInfo* entry : KwMapData::Instance().dropGravityInfoList) cells.push_back(entry->cell());
    return cells;
}

void Level::GetDropPosList(int col, int row, std::vector<KwVector2Int>& dropList) {
    CellList route;
    for (KwVector2Int cell : dropList) route.add(BoardView::at(cell));
    findDropRoute(view(Parts::all), KwMapData::Instance().gravityDict, {col, row}, route);
    dropList = cellsOf(route);
}

}  // namespace engine
