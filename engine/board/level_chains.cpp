// The part of LevelData that links cells into chains: the way pieces fall, and belts.
#include "engine/board/board_state.h"
#include "engine/board/level_data.h"
#include "engine/core/item_type.h"
#include "engine/level/conveyor_display.h"
#include "engine/pieces/teleporter.h"

namespace engine {

using GameEnum::Direction4;
using GameEnum::ItemType;
using enum GameEnum::CellLayer;

void LevelData::updateGravity(int bottom, int top) {
    BoardState& map = BoardState::instance();
    map.clearGravityInfo();
    for (int c = 0; c < columns_; ++c)
        for (int r = std::max(bottom, 0); r <= std::min(top, rows_ - 1); ++r)
            addGravityInfo(c, r, bottom, top);

    map.dropGravityInfoList.clear();
    endGravityInfoList.clear();
    for (const auto& [key, link] : map.gravityDict) {
        if (!link->pre && link->isEntry()) map.dropGravityInfoList.push_back(link);
        if (!link->next && link->dragonEnd) endGravityInfoList.push_back(link);
    }
    joinChains();
}

// Pieces that leave the entrance of a teleporter go on along its exit's chain, which may be their own.
void LevelData::joinChains() {
    BoardState& map = BoardState::instance();
    for (const Ref<Teleporter>& entrance : teleporters)
        for (const Ref<Teleporter>& exit : teleporters) {
            if (!entrance->entrance || exit->entrance || exit->code != entrance->code) continue;
            GravityInfo* above = map.gravityAt(entrance->column, entrance->row);
            GravityInfo* below = map.gravityAt(exit->column, exit->row);
            if (below && !below->pre) below->pre = above;
            if (above && !above->next) above->next = below;
        }
    for (const auto& [key, link] : map.gravityDict) link->still = isUnfedRing(*link);
}

bool LevelData::isUnfedRing(const GravityInfo& start) const {
    const GravityInfo* link = &start;
    for (int steps = columns_ * rows_; link && steps > 0; --steps) {
        const auto& source = config_->itemAt(drop, link->column, link->row);
        if (source && source->itemType == ItemType::SPAWN) return false;
        link = link->next;
        if (link == &start) return true;
    }
    return false;
}

bool LevelData::insideBoard(Cell cell) const {
    const CellRect& box = config_->visibleBox;
    return config_->isInside(cell) && float(cell.x) >= box.xMin() && float(cell.x) < box.xMax() &&
           float(cell.y) >= box.yMin() && float(cell.y) < box.yMax();
}

// Makes the link together with those upstream. It is known before they are looked at, so that a ring of
// arrows ends where it began.
GravityInfo* LevelData::addGravityInfo(int column, int row, int bottom, int top) {
    BoardState& map = BoardState::instance();
    if (GravityInfo* known = map.gravityAt(column, row)) return known;
    const auto& arrow = config_->itemAt(gravity, column, row);
    if (arrow ? arrow->itemType != ItemType::GRAVITY : !config_->isVisible(column, row)) return nullptr;

    const Direction4 dir = arrow ? Direction4(arrow->level) : Direction4::down;
    GravityInfo* link = gravityLinks_.emplace_back(std::make_unique<GravityInfo>(column, row, dir)).get();
    link->drop = config_->exValue(column, row, gravity, 1) != 0;
    link->dragonEnd = config_->exValue(column, row, gravity, 2) != 0;
    map.addGravityInfo(*link);

    const Cell above = link->cell() + ChainItemInfo::previousOffset(dir);
    if (above.y < bottom || above.y > top || !insideBoard(above)) {
        link->atEdge = true;
    } else if (GravityInfo* upstream = addGravityInfo(above.x, above.y, bottom, top);
               upstream && !GravityInfo::areOpposite(link, upstream)) {
        link->pre = upstream;
        upstream->next = link;
    }
    return link;
}

const std::vector<Cell>& LevelData::plainEntries() {
    if (!gravityDropList_) {
        gravityDropList_.emplace();
        for (const GravityInfo* entry : BoardState::instance().dropGravityInfoList)
            if (!hasTeleporterExit(entry->column, entry->row) && !hasSpawner(entry->column, entry->row))
                gravityDropList_->push_back(entry->cell());
    }
    return *gravityDropList_;
}

bool LevelData::isPlainEntry(int column, int row) {
    return std::ranges::find(plainEntries(), Cell{column, row}) != plainEntries().end();
}

bool LevelData::isGravityEnd(int column, int row) const {
    const GravityInfo* link = BoardState::instance().gravityAt(column, row);
    return link && std::ranges::find(endGravityInfoList, link) != endGravityInfoList.end();
}

// --- belts ---

void LevelData::linkConveyors() {
    conveyors_.clear();
    for (int c = 0; c < columns_; ++c)
        for (int r = 0; r < rows_; ++r) addConveyor(c, r);
    findConveyorStarts();
}

ConveyorInfo* LevelData::conveyorInfo(int column, int row) const {
    ConveyorInfo* const* link = findValue(conveyors_, Utils::cellKey(column, row));
    return link ? *link : nullptr;
}

ConveyorInfo* LevelData::addConveyor(int c, int r) {
    if (ConveyorInfo* known = conveyorInfo(c, r)) return known;
    const auto& item = config_->itemAt(conveyor, c, r);
    if (!item || (item->itemType != ItemType::CONVEYOR && item->itemType != ItemType::CONVEYORBLOCK))
        return nullptr;
    ConveyorInfo* link =
        conveyorLinks_.emplace_back(std::make_unique<ConveyorInfo>(c, r, Direction4(item->level))).get();
    link->isUsedOnBlock = item->itemType == ItemType::CONVEYORBLOCK;
    conveyors_[Utils::cellKey(c, r)] = link;

    const Cell before = link->cell() + ChainItemInfo::previousOffset(link->dir);
    if (!insideBoard(before)) {
        link->atEdge = true;
    } else if (ConveyorInfo* upstream = addConveyor(before.x, before.y)) {
        link->pre = upstream;
        upstream->next = link;
    }
    return link;
}

// Finds the first link of each belt. A belt that has none is a loop, and begins where the walk met itself.
void LevelData::findConveyorStarts() {
    conveyorStarts_.clear();
    for (const auto& [key, link] : conveyors_) {
        if (!link->next || link->isChecked) continue;
        ConveyorInfo* first = link;
        for (first->isChecked = true; first->pre && !first->pre->isChecked; first->isChecked = true)
            first = first->pre;
        addConveyorToChain(*first, first->pre != nullptr);
    }
}

void LevelData::addConveyorToChain(ConveyorInfo& start, bool isLoop) {
    using Category = ConveyorInfo::ConveyorCategory;
    conveyorStarts_.push_back(&start);
    ConveyorInfo* tail = &start;
    while (tail->next && tail->next != &start) {
        tail = tail->next;
        tail->isChecked = true;
    }
    // Open belts bring their pieces back to the start, too.
    tail->next = &start;
    start.pre = tail;
    start.category = isLoop ? Category::loop : Category::start;
    tail->category = isLoop ? Category::loop : Category::end;
}

void LevelData::drawConveyor() {
    for (const ConveyorInfo* start : conveyorStarts_)
        start->isUsedOnBlock ? conveyorDisplay_->drawRail(*start) : conveyorDisplay_->drawBelt(*start);
}

}  // namespace engine
