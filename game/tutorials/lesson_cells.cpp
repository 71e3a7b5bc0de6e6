#include "game/tutorials/lesson_cells.h"

#include <algorithm>
#include <functional>
#include <tuple>

#include "engine/board/block.h"
#include "engine/board/line_jumper.h"
#include "engine/board/live_level.h"
#include "engine/core/enum_facts.h"
#include "engine/core/goods_type.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/jewel.h"
#include "engine/rules/possible_moves.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/opening_colors.h"

namespace game {

using namespace engine;
using enum GameEnum::ItemType;
using GameEnum::CellLayer;
using GameEnum::ItemType;
using GameEnum::PowerUpType;
using Cells = std::vector<Cell>;

namespace {

struct Thing {
    const Element* element = nullptr;  // none for what is a part of the board, as a rope
    Cells cells;
};

bool isOneOf(const Element& element, ItemType type, ItemType thing) {
    if (EnumFacts::isJewel(thing)) return EnumFacts::isJewel(type) && dynamic_cast<const Block*>(&element);
    if (type != thing) return false;
    // A carpet only has ends.
    return type != rollCarpet || MissileKind::of(type)->hits(element) > 0;
}

void addCell(std::vector<Thing>& things, const Element& element, Cell cell) {
    if (!liveBoard().isShown(cell.y)) return;
    auto known = std::ranges::find(things, &element, &Thing::element);
    if (known == things.end()) known = things.insert(known, {&element, {}});
    known->cells.push_back(cell);
}

template <class Visit>
void eachCell(Visit visit) {
    const Board& board = liveBoard();
    for (int column = 0; column < board.columns; ++column)
        for (int row = board.bottom; row <= std::min(board.top, board.rows - 1); ++row)
            visit(Cell{column, row});
}

// The ways of all that walk, with those who do and their goals.
Cells ways() {
    Cells cells;
    eachCell([&](Cell cell) {
        if (const auto* walker = dynamic_cast<const LineJumper*>(liveBoard().middleBlockAt(cell.x, cell.y)))
            for (int key : walker->restOfLine()) cells.push_back(CellMath::cellOfKey(key));
    });
    return cells;
}

bool isInFile(const LevelConfig& level, ItemType thing, Cell cell) {
    for (int layer = 1; layer < LevelConfig::layerCount; ++layer) {
        const auto& item = level.itemAt(CellLayer(layer), cell.x, cell.y);
        if (!item) continue;
        const bool isBox = EnumFacts::isJewelCase(item->itemType, PowerUpType(item->level));
        if (EnumFacts::isJewel(thing) ? isBox : item->itemType == thing)
            return thing != fallDirection || item->level != int(GameEnum::Direction4::down);
    }
    return false;
}

// What is no element lies where the level's file has it.
Cells partsOfBoard(ItemType thing) {
    Cells cells;
    if (thing == jumpLine) return ways();
    const Board& board = liveBoard();
    eachCell([&](Cell cell) {
        if (thing == rope) {
            const bool above = board.ropeAt(cell.x, cell.y, true),
                       beside = board.ropeAt(cell.x, cell.y, false);
            if (above || beside) cells.push_back(cell);
            if (above) cells.push_back(cell + Cell{0, 1});
            if (beside) cells.push_back(cell + Cell{1, 0});
        } else if (isInFile(*board.levelConfig, thing, cell)) {
            cells.push_back(cell);
        }
    });
    return cells;
}

std::vector<Thing> find(ItemType thing) {
    std::vector<Thing> things;
    const Board& board = liveBoard();
    eachCell([&](Cell cell) {
        for (const Block* block : {board.middleBlockAt(cell.x, cell.y), board.topBlockAt(cell.x, cell.y)})
            if (block && isOneOf(*block, block->itemType, thing)) addCell(things, *block, cell);
        const Jewel* piece = board.jewelAt(cell.x, cell.y);
        if (piece && piece->itemConfig() && isOneOf(*piece, piece->itemConfig()->itemType, thing))
            addCell(things, *piece, cell);
    });
    for (const Ref<LaidElement>& laid : board.laidElements) {
        if (!laid || laid->isGone() || !laid->itemConfig() || laid->itemConfig()->itemType != thing) continue;
        addCell(things, *laid, laid->currentCell());
        for (const auto& part : laid->itemConfig()->footprintCells())
            addCell(things, *laid, laid->currentCell() + Cell{part.column, part.row});
    }
    if (things.empty())
        for (const Cell cell : partsOfBoard(thing)) things.push_back({nullptr, {cell}});
    return things;
}

std::vector<Thing> thingsOf(const LessonStep& step) {
    std::vector<Thing> all;
    for (const ItemType thing : step.things) std::ranges::move(find(thing), std::back_inserter(all));
    return all;
}

bool touches(const Cells& cells, const Thing& thing) {
    return std::ranges::any_of(cells, [&](Cell a) {
        return std::ranges::any_of(thing.cells, [a](Cell b) {
            return std::abs(a.x - b.x) + std::abs(a.y - b.y) <= 1 && !liveBoard().hasRopeToHit(a, b);
        });
    });
}

// Some take only pieces of their colours, and a ghost has them come from anywhere.
bool feels(const Thing& thing, PieceColor color, const Cells& match) {
    if (!thing.element) return touches(match, thing);
    const ItemType type = thing.element->itemConfig()->itemType;
    const OpeningColors::Colors wanted = OpeningColors::of(*thing.element, type);
    const bool fits = type == trophy || wanted.empty() || std::ranges::find(wanted, color) != wanted.end();
    return fits && (type == ghostWall || touches(match, thing));
}

bool isHitBy(const Jewel& powerUp, Cell cell) {
    const Cell from = powerUp.currentCell();
    if (powerUp.powerUp() == PowerUpType::line)
        return powerUp.isHorizontal ? cell.y == from.y : cell.x == from.x;
    const Cells around =
        powerUp.powerUp() == PowerUpType::bomb ? liveBoard().bombCells(from.x, from.y, false) : Cells();
    return std::ranges::find(around, cell) != around.end();
}

Cells findTap(const std::vector<Thing>& things) {
    Cells best;
    ptrdiff_t most = 0;
    eachCell([&](Cell cell) {
        const Jewel* piece = liveBoard().openJewelAt(cell.x, cell.y);
        if (!piece || !piece->canBeTapped() || piece->isLocked()) return;
        const auto hits = std::ranges::count_if(things, [piece](const Thing& thing) {
            return std::ranges::any_of(thing.cells, [piece](Cell at) { return isHitBy(*piece, at); });
        });
        if (hits > most) most = hits, best = {cell};
    });
    return best;
}

// Two power-ups first where nothing has to be reached, then the match that the level's file lays ready, what
// reaches most, and the most pieces.
Cells findSwap(const std::vector<Thing>& things, bool anyThing) {
    const BoardView& view = liveBoard().boardView();
    std::vector<MoveRecord> moves;
    platform::Random random;  // its own
    findHints(view, Board::moveKinds, random, moves);
    const auto isDrawn = [&view](BoardView::Index i) {
        const Cell cell = BoardView::cell(i);
        return liveBoard().levelConfig->colorAt(cell.x, cell.y) == view.color[i];
    };

    Cells best;
    std::tuple<bool, bool, ptrdiff_t, size_t> most;
    for (const MoveRecord& move : moves) {
        const bool isPair = move.length == 2;  // also a colour bomb with a plain piece
        const bool joins = isPair && view.powerUpType(move.cells[0]) != PowerUpType::none &&
                           view.powerUpType(move.cells[1]) != PowerUpType::none;
        if (isPair && !anyThing) continue;
        Cells cells{BoardView::cell(move.cells[0]), BoardView::cell(move.cells[1])};
        bool drawn = isDrawn(move.cells[0]);
        ptrdiff_t reached = 0;
        // The other piece may match, too.
        for (const MoveRecord& line : moves) {
            const bool same = line.cells[0] == move.cells[0] && line.cells[1] == move.cells[1];
            const bool other = line.cells[0] == move.cells[1] && line.cells[1] == move.cells[0];
            if (isPair || line.length == 2 || !(same || other)) continue;
            Cells match{BoardView::cell(line.cells[1])};
            for (size_t i = 2; i < size_t(line.length); ++i) {
                match.push_back(BoardView::cell(line.cells[i]));
                drawn &= isDrawn(line.cells[i]);
            }
            const PieceColor color = view.color[line.cells[0]];
            reached +=
                std::ranges::count_if(things, [&](const Thing& thing) { return feels(thing, color, match); });
            cells.insert(cells.end(), match.begin() + 1, match.end());
        }
        const std::tuple value(joins, drawn, reached, cells.size());
        if ((anyThing || reached > 0) && value > most) most = value, best = cells;
    }
    return best;
}

// By a match that a piece of the colour makes there; with all that is joined to them.
void addReached(Cells& lit, std::vector<Thing> things, PieceColor color) {
    const auto add = [&](auto reaches) {
        const auto reached = std::ranges::partition(things, std::not_fn(reaches));
        Cells cells;
        for (const Thing& thing : reached) cells.insert(cells.end(), thing.cells.begin(), thing.cells.end());
        things.erase(reached.begin(), reached.end());
        lit.insert(lit.end(), cells.begin(), cells.end());
        return cells;
    };
    Cells last = add([&, match = lit](const Thing& thing) { return feels(thing, color, match); });
    while (!last.empty()) last = add([&](const Thing& thing) { return touches(last, thing); });
}

}  // namespace

std::vector<Cell> litCells(const LessonStep& step) {
    Cells lit = step.cells;
    const std::vector<Thing> things = thingsOf(step);
    const Jewel* moved = step.ask == Ask::swap ? liveBoard().openJewelAt(lit[0].x, lit[0].y) : nullptr;
    if (moved)
        addReached(lit, things, moved->color);
    else
        for (const Thing& thing : things) lit.insert(lit.end(), thing.cells.begin(), thing.cells.end());
    eachCell([&](Cell cell) {
        const Jewel* piece = liveBoard().openJewelAt(cell.x, cell.y);
        const bool isPowerUp = step.showsPowerUps && piece && piece->hasPowerUp();
        const bool isCleared =
            step.ask == Ask::use &&
            ((step.booster == GameEnum::GoodsType::hitCross && cell.y == step.cells[0].y) ||
             (step.booster == GameEnum::GoodsType::glove && cell.x == step.cells[0].x));
        if (isPowerUp || (isCleared && !liveBoard().isEmpty(cell.x, cell.y))) lit.push_back(cell);
    });
    return lit;
}

std::vector<Cell> findMove(const LessonStep& step) {
    const std::vector<Thing> things = thingsOf(step);
    return step.ask == Ask::tap ? findTap(things) : findSwap(things, step.things.empty());
}

bool hasThing(const LevelConfig& level, ItemType thing) {
    if (thing == jumpLine) return !level.jumpLines.empty();
    for (int column = 0; column < level.columns; ++column)
        for (int row = 0; row < level.rows; ++row)
            if (isInFile(level, thing, {column, row})) return true;
    return false;
}

}  // namespace game
