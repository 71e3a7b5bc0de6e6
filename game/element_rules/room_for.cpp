#include "game/element_rules/room_for.h"

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/item_type.h"
#include "engine/pieces/kw_jewel.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

namespace {

using Types = std::span<const itemType>;

// Creatures and their goals stay dry.
constexpr itemType creatures[] = {itemType::DOG,  itemType::DOGEND, itemType::HITJEWELCREATER,
                                  itemType::MOLE, itemType::PUFFER, itemType::SHARK};
constexpr itemType ejectors[] = {itemType::LETTERBOX, itemType::PUMPKINJAR, itemType::GrassEjector,
                                 itemType::SEWAGE_EJECTOR};
constexpr itemType lawn[] = {itemType::SPREAD}, lawnAndSewage[] = {itemType::SPREAD, itemType::SEWAGE};

// What keeps a substance out of a cell, besides holes, ghosts and whatever covers the cell as a whole.
struct Rule {
    itemType substance;
    Types blocks;             // in the middle layer, besides creatures
    Types ground;             // that lies there
    bool anyGround = false;   // all of it
    bool underWalls = false;  // it may lie under ghost walls
    bool inTheOpen = false;   // only below plain pieces
};
constexpr Rule rules[] = {
    {.substance = itemType::ICE, .blocks = ejectors, .ground = lawnAndSewage, .underWalls = true},
    {.substance = itemType::HIGH_CLOUND, .ground = lawn},
    // Not kept out by the ejector of its own kind.
    {.substance = itemType::SEWAGE, .blocks = Types(ejectors).first(3), .anyGround = true},
    {.substance = itemType::SPREAD, .anyGround = true, .inTheOpen = true},
};

bool has(Types types, itemType type) { return std::ranges::find(types, type) != types.end(); }

}  // namespace

bool roomFor(itemType substance, const Level& level, int column, int row) {
    const auto rule = std::ranges::find(rules, substance, &Rule::substance);
    if (rule == std::end(rules) || level.IsEmpty(column, row)) return false;
    const KwMapData& map = KwMapData::Instance();
    if (level.GetGhostAtLocation(column, row) || map.beCover.get(column, row) ||
        level.levData->GetConveyorInfo(column, row) ||
        (!rule->underWalls && map.ghostWallCover.get(column, row)))
        return false;
    if (const Block* block = level.GetMiddleBlockAtLocation(column, row);
        block && (has(creatures, block->itemType) || has(rule->blocks, block->itemType)))
        return false;
    if (const UnderGroundEle* ground = map.GetUnderGroundAtLocation(column, row);
        ground && (rule->anyGround || has(rule->ground, ground->itemType)))
        return false;
    if (!rule->inTheOpen) return true;
    const Kw_Jewel* piece = level.GetJewel(column, row, true);
    return !level.IsCellLocked(column, row) && !(piece && piece->IsBlock());
}

bool roomInViewFor(itemType substance, const Level& level, int column, int row) {
    return KwMapData::Instance().isShown(row) && roomFor(substance, level, column, row);
}

}  // namespace game
