// The part of LevelData that links cells into chains: the way pieces fall, and belts.
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/level/conveyor_display.h"
#include "engine/pieces/teleporter.h"
#include "items/belt_type.h"
#include "items/fallDirection_type.h"
#include "items/rail_type.h"
#include "items/spawner_type.h"

namespace engine {

using GameEnum::Direction4;
using enum GameEnum::CellLayer;

// Rebuilds the links for the rows from bottom to top, both included. The range is clamped to the
// board for the loop, while the links themselves are cut at the limits passed in.
void LevelData::updateGravity(int bottom, int top) {
    Board& board = liveBoard();
    board.clearGravityLinks();
    for (int c = 0; c < columns_; ++c)
        for (int r = std::max(bottom, 0); r <= std::min(top, rows_ - 1); ++r)
            addGravityLink(c, r, bottom, top);

    board.entries.clear();
    // plainEntries is derived from the entries, so its stored list has to go when they change.
    gravityDropList_.reset();
    fruitExits.clear();
    // Entries and fruit exits are gathered before joinChains, which fills in missing neighbours:
    // afterwards a teleporter's exit could have a previous link and no longer be found as an
    // entry.
    for (const auto& [key, link] : board.gravityLinks) {
        if (!link->previous && link->isEntry()) board.entries.push_back(link);
        if (!link->next && link->fruitExit) fruitExits.push_back(link);
    }
    joinChains();
}

// Pieces that leave the entrance of a teleporter go on along its exit's chain, which may be their own.
void LevelData::joinChains() {
    Board& board = liveBoard();
    for (const Ref<Teleporter>& entrance : teleporters)
        for (const Ref<Teleporter>& exit : teleporters) {
            if (!entrance->entrance || exit->entrance || exit->code != entrance->code) continue;
            GravityLink* above = board.gravityAt(entrance->column, entrance->row);
            GravityLink* below = board.gravityAt(exit->column, exit->row);
            // Only open ends are joined; a link that already has a neighbour on that side keeps
            // it.
            if (below && !below->previous) below->previous = above;
            if (above && !above->next) above->next = below;
        }
    // This has to follow the joining, because a ring may be closed only through a teleporter.
    for (const auto& [key, link] : board.gravityLinks) link->still = isUnfedRing(*link);
}

bool LevelData::isUnfedRing(const GravityLink& start) const {
    const GravityLink* link = &start;
    // A link can hang off a ring without being part of it, and the walk upstream would then circle
    // without meeting the start. The count ends it: 81 steps on a board of 9 by 9. A ring of four
    // cells without a spawner is recognised on the fourth step.
    for (int steps = columns_ * rows_; link && steps > 0; --steps) {
        const auto& source = config_->itemAt(drop, link->column, link->row);
        if (source && source->itemType == ItemTypes::spawner) return false;
        link = link->previous;
        if (link == &start) return true;
    }
    return false;
}

bool LevelData::insideBoard(Cell cell) const {
    // The far sides are excluded: a box from 0 to 9 admits the columns 0 to 8.
    const CellRect& box = config_->visibleBox;
    return config_->isInside(cell) && float(cell.x) >= box.xMin() && float(cell.x) < box.xMax() &&
           float(cell.y) >= box.yMin() && float(cell.y) < box.yMax();
}

// Makes the link together with those upstream. It is known before they are looked at, so that a ring of
// arrows ends where it began.
GravityLink* LevelData::addGravityLink(int column, int row, int bottom, int top) {
    Board& board = liveBoard();
    if (GravityLink* known = board.gravityAt(column, row)) return known;
    const auto& arrow = config_->itemAt(gravity, column, row);
    // A cell without an arrow still gets a link if it is visible, and pieces there fall down. An
    // item of another type in this layer gives none.
    if (arrow ? arrow->itemType != ItemTypes::fallDirection : !config_->isVisible(column, row))
        return nullptr;

    const Direction4 dir = arrow ? Direction4(arrow->level) : Direction4::down;
    GravityLink* link = gravityLinks_.emplace_back(std::make_unique<GravityLink>(column, row, dir)).get();
    link->drop = config_->cellValue(column, row, gravity, 1) != 0;
    link->fruitExit = config_->cellValue(column, row, gravity, 2) != 0;
    board.addGravityLink(*link);

    const Cell above = link->cell() + ChainLink::previousOffset(dir);
    // A chain ends at the rows being linked as well as at the visible box, so the same cell can be
    // at the edge for one range and not for another.
    if (above.y < bottom || above.y > top || !insideBoard(above)) {
        link->atEdge = true;
    } else if (GravityLink* upstream = addGravityLink(above.x, above.y, bottom, top);
               upstream && !GravityLink::areOpposite(link, upstream)) {
        link->previous = upstream;
        // Several links can share one upstream. If A and then B join U, U's next is B and B's
        // sibling is A, so all of them can be reached from U.
        link->sibling = std::exchange(upstream->next, link);
    }
    return link;
}

const std::vector<Cell>& LevelData::plainEntries() {
    // Built on the first call after updateGravity and kept until the next one. An empty list is
    // kept as well, since the optional tells it from one not built yet.
    if (!gravityDropList_) {
        gravityDropList_.emplace();
        for (const GravityLink* entry : liveBoard().entries)
            if (!hasTeleporterExit(entry->column, entry->row) && !hasSpawner(entry->column, entry->row))
                gravityDropList_->push_back(entry->cell());
    }
    return *gravityDropList_;
}

bool LevelData::isFruitExit(int column, int row) const {
    const GravityLink* link = liveBoard().gravityAt(column, row);
    return link && std::ranges::find(fruitExits, link) != fruitExits.end();
}

// --- belts ---

void LevelData::linkConveyors() {
    // Old entries would be taken for known links by addConveyor, so the map is emptied before the
    // cells are walked.
    conveyors_.clear();
    for (int c = 0; c < columns_; ++c)
        for (int r = 0; r < rows_; ++r) addConveyor(c, r);
    findConveyorStarts();
}

BeltLink* LevelData::beltLink(int column, int row) const {
    BeltLink* const* link = findValue(conveyors_, CellMath::cellKey(column, row));
    return link ? *link : nullptr;
}

BeltLink* LevelData::addConveyor(int c, int r) {
    if (BeltLink* known = beltLink(c, r)) return known;
    const auto& item = config_->itemAt(conveyor, c, r);
    if (!item || (item->itemType != ItemTypes::belt && item->itemType != ItemTypes::rail)) return nullptr;
    BeltLink* link =
        conveyorLinks_.emplace_back(std::make_unique<BeltLink>(c, r, Direction4(item->level))).get();
    link->isRail = item->itemType == ItemTypes::rail;
    // Entered before the walk upstream: on a loop that walk comes back to this cell, and finding
    // it known is what ends the recursion.
    conveyors_[CellMath::cellKey(c, r)] = link;

    const Cell before = link->cell() + ChainLink::previousOffset(link->dir);
    if (!insideBoard(before)) {
        link->atEdge = true;
    } else if (BeltLink* upstream = addConveyor(before.x, before.y)) {
        link->previous = upstream;
        upstream->next = link;
    }
    return link;
}

// Finds the first link of each belt. A belt that has none is a loop, and begins where the walk met itself.
void LevelData::findConveyorStarts() {
    conveyorStarts_.clear();
    for (const auto& [key, link] : conveyors_) {
        // A last link is skipped, as its belt is found from an earlier one. A lone cell with no
        // neighbours therefore gets no start.
        if (!link->next || link->isChecked) continue;
        BeltLink* first = link;
        // On an open belt A, B, C entered at B, the walk stops at A, which has no previous link.
        // If C leads back to A, it goes on from A to C and stops there, because B is already
        // checked; that remaining previous link marks a loop.
        for (first->isChecked = true; first->previous && !first->previous->isChecked; first->isChecked = true)
            first = first->previous;
        addConveyorToChain(*first, first->previous != nullptr);
    }
}

void LevelData::addConveyorToChain(BeltLink& start, bool isLoop) {
    using Category = BeltLink::ConveyorCategory;
    conveyorStarts_.push_back(&start);
    BeltLink* tail = &start;
    // Stops at the last link of an open belt, or at the one before the start of a loop. Marking
    // the links on the way keeps them from starting a second chain.
    while (tail->next && tail->next != &start) {
        tail = tail->next;
        tail->isChecked = true;
    }
    // Open belts bring their pieces back to the start, too.
    tail->next = &start;
    // From here on both kinds of belt are closed rings, so only the category still tells an open
    // belt from a loop.
    start.previous = tail;
    start.category = isLoop ? Category::loop : Category::start;
    tail->category = isLoop ? Category::loop : Category::end;
}

void LevelData::drawConveyor() {
    for (const BeltLink* start : conveyorStarts_)
        start->isRail ? conveyorDisplay_->drawRail(*start) : conveyorDisplay_->drawBelt(*start);
}

}  // namespace engine
