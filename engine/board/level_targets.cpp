// The part of Level that chooses pieces and cells for effects, and tells where pieces fall.
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/rules/drop_route.h"
#include "engine/rules/random_pieces.h"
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

Level::Landing Level::reserve(BoardView::Index cell) {
    if (cell < 0) return std::nullopt;
    return LandingPlace(*this, BoardView::cell(cell));
}

Level::Landing Level::GetEleRejectTarget(bool ontoPieces) {
    return reserve(findThrowTargets(view(Parts::all), 1, Random::shared(), ontoPieces).first());
}

Level::Landing Level::GetEleRejectTargetNotOnSpawnPath() {
    return reserve(
        findThrowTargetsOffEntries(view(Parts::all), 1, GetCellListCanDrop(), Random::shared()).first());
}

Level::Landing Level::GetRandomDropPosJewel() {
    const KwMapData& map = KwMapData::Instance();
    std::vector<const GravityInfo*> entries;
    for (KwVector2Int cell : GetCellListCanDrop()) entries.push_back(map.GetGravityInfo(cell.x, cell.y));
    return reserve(findThrowTargetsNearEntries(view(Parts::all), 1, entries, Random::shared()).first());
}

Level::Landing Level::GetJewelOrPosAround(KwVector2Int cell, bool ontoPieces) {
    return reserve(findThrowTargetAround(view(Parts::all), cell, ontoPieces));
}

bool Level::HaveRejectTarget() {
    Random any;
    return findThrowTargets(view(Parts::all), 1, any).size() > 0;
}

bool Level::CanLandAt(KwVector2Int cell) const {
    if (const Kw_Jewel* piece = GetJewel(cell.x, cell.y, true))
        return piece->CanBeTrophyChange() && !piece->inMatch && !piece->IsDestroyed;
    return !IsEmpty(cell.x, cell.y) && IsCellCanDrop(cell.x, cell.y);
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
