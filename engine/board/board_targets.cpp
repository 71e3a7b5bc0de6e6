// The part of Board that chooses pieces and cells for effects, and tells where pieces fall.
#include "engine/board/board.h"
#include "engine/board/level_data.h"
#include "engine/pieces/jewel.h"
#include "engine/rules/drop_route.h"
#include "engine/rules/random_pieces.h"
#include "platform/base/random.h"

namespace engine {

namespace {

std::vector<Cell> cellsOf(const CellList& list) {
    std::vector<Cell> cells;
    for (BoardView::Index i : list) cells.push_back(BoardView::cell(i));
    return cells;
}

}  // namespace

Jewel* Board::jewelAtIndex(BoardView::Index i) const {
    if (i < 0) return nullptr;
    const Cell cell = BoardView::cell(i);
    return openJewelAt(cell.x, cell.y);
}

Jewel* Board::randomPlainJewel() {
    return jewelAtIndex(findRandomPlainPiece(view(Parts::all), Random::shared()));
}
Jewel* Board::randomPowerUpJewel() {
    return jewelAtIndex(findRandomPowerUpPiece(view(Parts::all), Random::shared()));
}

std::vector<GoodsTarget> Board::propsTargets(const CellList& cells) const {
    std::vector<GoodsTarget> targets;
    for (BoardView::Index i : cells) targets.push_back({.jewel = jewelAtIndex(i)});
    return targets;
}
std::vector<GoodsTarget> Board::randomPlainJewelsApart(int num) {
    return propsTargets(findPlainPiecesApart(view(Parts::all), num, Random::shared()));
}
std::vector<GoodsTarget> Board::randomPlainJewels(int number, bool anywhere) {
    return propsTargets(findPlainPieces(view(Parts::all), number, anywhere, Random::shared()));
}

std::vector<Cell> Board::bombSquare(int c, int r, int side) const {
    BoardView size;
    size.columns = columns, size.rows = rows;
    return cellsOf(findSquareAround(size, {c, r}, side));
}

// --- throws ---

Board::Landing Board::reserve(BoardView::Index cell) {
    if (cell < 0) return std::nullopt;
    return LandingPlace(*this, BoardView::cell(cell));
}

Board::Landing Board::landingPlace(bool ontoPieces) {
    return reserve(findThrowTargets(view(Parts::all), 1, Random::shared(), ontoPieces).first());
}

Board::Landing Board::landingPlaceOffPath() {
    return reserve(findThrowTargetsOffEntries(view(Parts::all), 1, entryCells(), Random::shared()).first());
}

Board::Landing Board::landingPlaceNearEntry() {
    std::vector<const GravityLink*> entries;
    for (Cell cell : entryCells()) entries.push_back(gravityAt(cell.x, cell.y));
    return reserve(findThrowTargetsNearEntries(view(Parts::all), 1, entries, Random::shared()).first());
}

Board::Landing Board::landingPlaceAround(Cell cell, bool ontoPieces) {
    return reserve(findThrowTargetAround(view(Parts::all), cell, ontoPieces));
}

bool Board::hasLandingPlace() {
    Random any;
    return findThrowTargets(view(Parts::all), 1, any).size() > 0;
}

bool Board::canLandAt(Cell cell) const {
    if (const Jewel* piece = openJewelAt(cell.x, cell.y))
        return piece->canBeChangedByTrophy() && !piece->claims.match && !piece->claims.clearing;
    return !isEmpty(cell.x, cell.y) && canDropInto(cell.x, cell.y);
}

// --- falls ---

std::vector<Cell> Board::entryCells() const {
    std::vector<Cell> cells;
    for (const auto& [key, spawn] : levelData->spawners) cells.push_back(spawn->currentCell());
    for (const GravityLink* entry : entries) cells.push_back(entry->cell());
    return cells;
}

void Board::addFallCells(int column, int row, std::vector<Cell>& dropList) {
    CellList route;
    for (Cell cell : dropList) route.add(BoardView::at(cell));
    findDropRoute(view(Parts::all), gravityLinks, {column, row}, route);
    dropList = cellsOf(route);
}

}  // namespace engine
