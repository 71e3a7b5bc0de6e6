// The part of LevelData that links cells into chains: the way pieces fall, and belts.
#include "engine/board/kw_map_data.h"
#include "engine/board/level_data.h"
#include "engine/core/item_type.h"
#include "engine/level/conveyor_display.h"
#include "engine/pieces/kw_teleporter.h"

namespace engine {

using GameEnum::eleDir;
using GameEnum::itemType;
using enum GameEnum::itemDataType;

void LevelData::UpdateGravity(int bottom, int top) {
    KwMapData& map = KwMapData::Instance();
    map.ClearGravityInfo();
    for (int c = 0; c < _col; ++c)
        for (int r = std::max(bottom, 0); r <= std::min(top, _row - 1); ++r)
            AddGravityInfo(c, r, bottom, top);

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
    KwMapData& map = KwMapData::Instance();
    for (const Ref<Kw_Teleporter>& entrance : teleporters)
        for (const Ref<Kw_Teleporter>& exit : teleporters) {
            if (!entrance->entrance || exit->entrance || exit->Code != entrance->Code) continue;
            GravityInfo* above = map.GetGravityInfo(entrance->Column, entrance->Row);
            GravityInfo* below = map.GetGravityInfo(exit->Column, exit->Row);
            if (below && !below->pre) below->pre = above;
            if (above && !above->next) above->next = below;
        }
    for (const auto& [key, link] : map.gravityDict) link->still = isUnfedRing(*link);
}

bool LevelData::isUnfedRing(const GravityInfo& start) const {
    const GravityInfo* link = &start;
    for (int steps = _col * _row; link && steps > 0; --steps) {
        const auto& source = _config->GetItemConfigInGird(drop, link->col, link->row);
        if (source && source->itemType == itemType::SPAWN) return false;
        link = link->next;
        if (link == &start) return true;
    }
    return false;
}

bool LevelData::insideBoard(KwVector2Int cell) const {
    const KwRect& box = _config->visibleBox;
    return _config->IsInside(cell) && float(cell.x) >= box.xMin() && float(cell.x) < box.xMax() &&
           float(cell.y) >= box.yMin() && float(cell.y) < box.yMax();
}

// Makes the link together with those upstream. It is known before they are looked at, so that a ring of
// arrows ends where it began.
GravityInfo* LevelData::AddGravityInfo(int col, int row, int bottom, int top) {
    KwMapData& map = KwMapData::Instance();
    if (GravityInfo* known = map.GetGravityInfo(col, row)) return known;
    const auto& arrow = _config->GetItemConfigInGird(gravity, col, row);
    if (arrow ? arrow->itemType != itemType::GRAVITY : !_config->IsVisible(col, row)) return nullptr;

    const eleDir dir = arrow ? eleDir(arrow->lev) : eleDir::down;
    GravityInfo* link = gravityLinks_.emplace_back(std::make_unique<GravityInfo>(col, row, dir)).get();
    link->drop = _config->GetExValue(col, row, gravity, 1) != 0;
    link->dragonEnd = _config->GetExValue(col, row, gravity, 2) != 0;
    map.AddGravityInfo(*link);

    const KwVector2Int above = link->cell() + ChainItemInfo::GetPreOffet(dir);
    if (above.y < bottom || above.y > top || !insideBoard(above)) {
        link->atEdge = true;
    } else if (GravityInfo* upstream = AddGravityInfo(above.x, above.y, bottom, top);
               upstream && !GravityInfo::IsOppositeDir(link, upstream)) {
        link->pre = upstream;
        upstream->next = link;
    }
    return link;
}

const std::vector<KwVector2Int>& LevelData::GetGravityDropList() {
    if (!_gravityDropList) {
        _gravityDropList.emplace();
        for (const GravityInfo* entry : KwMapData::Instance().dropGravityInfoList)
            if (!HaveArriveTeleporter(entry->col, entry->row) && !HaveSpawn(entry->col, entry->row))
                _gravityDropList->push_back(entry->cell());
    }
    return *_gravityDropList;
}

bool LevelData::IsInGravityDropList(int col, int row) {
    return std::ranges::find(GetGravityDropList(), KwVector2Int{col, row}) != GetGravityDropList().end();
}

bool LevelData::GetIsGravityEnd(int col, int row) const {
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(col, row);
    return link && std::ranges::find(endGravityInfoList, link) != endGravityInfoList.end();
}

// --- belts ---

void LevelData::UpdateConveyor() {
    _conveyorDict.clear();
    for (int c = 0; c < _col; ++c)
        for (int r = 0; r < _row; ++r) AddConveyor(c, r);
    SetConveyorStart();
}

ConveyorInfo* LevelData::GetConveyorInfo(int col, int row) const {
    ConveyorInfo* const* link = findValue(_conveyorDict, Utils::Coordinate2Int(col, row));
    return link ? *link : nullptr;
}

ConveyorInfo* LevelData::AddConveyor(int c, int r) {
    if (ConveyorInfo* known = GetConveyorInfo(c, r)) return known;
    const auto& item = _config->GetItemConfigInGird(conveyor, c, r);
    if (!item || (item->itemType != itemType::CONVEYOR && item->itemType != itemType::CONVEYORBLOCK))
        return nullptr;
    ConveyorInfo* link =
        conveyorLinks_.emplace_back(std::make_unique<ConveyorInfo>(c, r, eleDir(item->lev))).get();
    link->isUsedOnBlock = item->itemType == itemType::CONVEYORBLOCK;
    _conveyorDict[Utils::Coordinate2Int(c, r)] = link;

    const KwVector2Int before = link->cell() + ChainItemInfo::GetPreOffet(link->dir);
    if (!insideBoard(before)) {
        link->atEdge = true;
    } else if (ConveyorInfo* upstream = AddConveyor(before.x, before.y)) {
        link->pre = upstream;
        upstream->next = link;
    }
    return link;
}

// Finds the first link of each belt. A belt that has none is a loop, and begins where the walk met itself.
void LevelData::SetConveyorStart() {
    _conveyorStartList.clear();
    for (const auto& [key, link] : _conveyorDict) {
        if (!link->next || link->isChecked) continue;
        ConveyorInfo* first = link;
        for (first->isChecked = true; first->pre && !first->pre->isChecked; first->isChecked = true)
            first = first->pre;
        AddConveyorToChain(*first, first->pre != nullptr);
    }
}

void LevelData::AddConveyorToChain(ConveyorInfo& start, bool isLoop) {
    using Category = ConveyorInfo::conveyorCategory;
    _conveyorStartList.push_back(&start);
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

void LevelData::DrawConveyor() {
    for (const ConveyorInfo* start : _conveyorStartList)
        start->isUsedOnBlock ? _conveyorDisplay->DrawRail(*start) : _conveyorDisplay->DrawBelt(*start);
}

}  // namespace engine
