#include "game/merge/merge_board.h"

#include <algorithm>
#include <string_view>

namespace game {

using enum MergeDragItemType;
using What = MergeStep::What;

namespace {

// The first board: numbers for the grades, G for Gold1, S for Star1. What lies in the upper rows is covered
// and locked. The tutorial needs the things of the lowest rows where they are.
constexpr int coveredRows = 5;
constexpr std::string_view firstBoard =
    "GSGSGS"
    "S3S3S3"
    "GSGSGS"
    "S2S2S2"
    "GSGSGS"
    "G....."
    "......"
    ".11...";
static_assert(firstBoard.size() == MergeBoard::cellCount);
// There is always a move: 13 kinds neither merge with nothing left nor pay alone, so 14 open cells are
// enough, and bubbles can be burst.
static_assert((MergeBoard::rows - coveredRows) * MergeBoard::columns >= 14);

constexpr MergeDragItemType kindOf(char sign) {
    return sign == 'G' ? Gold1 : sign == 'S' ? Star1 : sign == '.' ? none : MergeDragItemType(sign - '0');
}

}  // namespace

MergeBoard MergeBoard::fresh() {
    MergeBoard board;
    for (int i = 0; i < cellCount; ++i) {
        const bool covered = i < coveredRows * columns;
        board.cells[size_t(i)] = {kindOf(firstBoard[size_t(i)]), covered, covered};
    }
    return board;
}

bool MergeBoard::merges(int from, int to) const {
    const MergeCell &dragged = cells[size_t(from)], &target = cells[size_t(to)];
    return from != to && dragged.free() && dragged.kind == target.kind && !target.covered &&
           !dragged.bubble && !target.bubble && !isLastOfChain(dragged.kind);
}

MergeSteps MergeBoard::drop(int from, int to, const MergeTable& table, platform::Random& random) {
    MergeCell &dragged = cells[size_t(from)], &target = cells[size_t(to)];
    if (!merges(from, to)) {
        const bool empty = target.kind == none;
        const bool stays = from == to || !dragged.free() || (!empty && !target.free()) || dragged == target;
        if (stays) return {{What::home, from, to, dragged.kind}};
        std::swap(dragged, target);
        return {{empty ? What::moved : What::swapped, from, to, target.kind}};
    }
    const auto made = MergeDragItemType(int(target.kind) + 1);
    dragged = {};
    target = {made};
    MergeSteps steps{{What::merged, from, to, made}};
    if (isGrade(made) && int(made) > grade) {
        grade = int(made);
        steps.push_back({What::newGrade, from, to, made});
        if (!table[made].goods.empty()) steps.push_back({What::paid, from, to, made});
    }
    const MergeTable::Row& row = table[made];
    for (const MergeTable::Added& added : row.adds)
        for (int thing = 0; thing < added.count; ++thing) place({added.kind}, to, steps);
    const float chance = grade < table.extraHighFrom ? row.extraChance : row.extraChanceHigh;
    if (row.extra != none && random.range(0.0f, 1.0f) <= chance) {
        place({row.extra}, to, steps);
        if (random.range(0.0f, 1.0f) <= chance / 2) place({row.extra, false, false, true}, to, steps);
    }
    uncoverAround(to, steps);
    return steps;
}

MergeSteps MergeBoard::openBox(bool better, const MergeTable& table, platform::Random& random) {
    int& left = better ? betterBoxes : boxes;
    if (!hasBoxes() || left < 1) return {};
    if (!hasRoom()) return {{What::noRoom}};
    --left;
    const float first = grade < 4 ? 1 : grade < 7 ? table.firstFromGrade4 : table.firstFromGrade7;
    MergeSteps steps;
    for (int thing = 0; thing < (better ? 6 : 4); ++thing)
        place({random.range(0.0f, 1.0f) <= first ? Drag1 : Drag2}, MergeStep::box, steps);
    return steps;
}

MergeSteps MergeBoard::emptyBag() {
    MergeSteps steps;
    while (!bag.empty() && hasRoom()) {
        const MergeCell oldest = bag.front();
        bag.erase(bag.begin());
        place(oldest, MergeStep::bag, steps);
    }
    if (!bag.empty()) steps.push_back({What::noRoom});
    return steps;
}

MergeSteps MergeBoard::use(int cell, const MergeTable& table, platform::Random& random) {
    MergeCell& used = cells[size_t(cell)];
    const MergeDragItemType kind = used.kind;
    MergeSteps steps;
    if (!used.free() || used.bubble || (kind != Drag12 && !paysAlone(kind))) return steps;
    if (kind == Drag12) {
        std::array<int, mergeKinds> weights;
        std::ranges::transform(table.rows, weights.begin(), &MergeTable::Row::weight);
        if (const int drawn = random.pick(weights); drawn > 0) place({MergeDragItemType(drawn)}, cell, steps);
        taps = std::max(taps - 1, 0);
        if (taps > 0) return steps;
    } else {
        steps.push_back({What::paid, cell, cell, kind});
    }
    used = {};
    steps.push_back({What::gone, cell, cell, kind});
    endIfDone(steps);
    return steps;
}

MergeSteps MergeBoard::burstBubble(int cell) {
    MergeCell& burst = cells[size_t(cell)];
    if (!burst.bubble) return {};
    MergeSteps steps{{What::burst, cell, cell, burst.kind}};
    burst = {};
    endIfDone(steps);
    return steps;
}

MergeSteps MergeBoard::put(const MergeCell& thing) {
    MergeSteps steps;
    place(thing, MergeStep::box, steps);
    return steps;
}

int MergeBoard::find(MergeDragItemType kind) const {
    const auto found = std::ranges::find(cells, MergeCell{kind});
    return found == cells.end() ? -1 : int(found - cells.begin());
}

int MergeBoard::freeCell() const {
    for (int row = rows - 1; row >= 0; --row)
        for (int cell = row * columns; cell < (row + 1) * columns; ++cell)
            if (cells[size_t(cell)].kind == none) return cell;
    return -1;
}

void MergeBoard::place(const MergeCell& thing, int from, MergeSteps& steps) {
    const int cell = freeCell();
    if (cell < 0)
        bag.push_back(thing);
    else
        cells[size_t(cell)] = thing;
    steps.push_back({cell < 0 ? What::bagged : What::placed, from, cell, thing.kind});
}

void MergeBoard::uncoverAround(int cell, MergeSteps& steps) {
    const int row = cell / columns, column = cell % columns;
    const auto uncover = [&](bool inside, int neighbour) {
        if (!inside || !cells[size_t(neighbour)].covered) return;
        cells[size_t(neighbour)].covered = false;
        steps.push_back({What::uncovered, cell, neighbour, cells[size_t(neighbour)].kind});
    };
    uncover(row > 0, cell - columns);
    uncover(column + 1 < columns, cell + 1);
    uncover(row + 1 < rows, cell + columns);
    uncover(column > 0, cell - 1);
}

// When nothing is left that pays. Things in the bag hold it up like those on the board, but for the last one,
// of which nothing more is expected there.
void MergeBoard::endIfDone(MergeSteps& steps) {
    const auto pays = [](const MergeCell& cell) { return !cell.bubble && paysAlone(cell.kind); };
    const auto onBoard = [&](const MergeCell& cell) { return cell.kind == Drag12 || pays(cell); };
    if (grade < 12 || finished || std::ranges::any_of(cells, onBoard) || std::ranges::any_of(bag, pays))
        return;
    finished = true;
    for (int cell = 0; cell < cellCount; ++cell)
        if (const MergeCell left = std::exchange(cells[size_t(cell)], {}); left.kind != none)
            steps.push_back({What::gathered, cell, cell, left.kind});
    for (const MergeCell& left : std::exchange(bag, {}))
        steps.push_back({What::gathered, MergeStep::bag, MergeStep::bag, left.kind});
    steps.push_back({What::finished});
}

}  // namespace game
