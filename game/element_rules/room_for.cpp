#include "game/element_rules/room_for.h"

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/item_type.h"
#include "engine/pieces/jewel.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;

namespace {

using Types = std::span<const ItemType>;

// Creatures and their goals stay dry.
constexpr ItemType creatures[] = {ItemType::squirrel, ItemType::acornHoard, ItemType::trophy,
                                  ItemType::mole,     ItemType::pufferfish, ItemType::shark};
constexpr ItemType ejectors[] = {ItemType::letterBox, ItemType::pumpkinJar, ItemType::iceEjector,
                                 ItemType::sewageEjector};
constexpr ItemType lawn[] = {ItemType::lawn}, lawnAndSewage[] = {ItemType::lawn, ItemType::sewage};

// What keeps a substance out of a cell, besides holes, ghosts and whatever covers the cell as a whole.
struct Rule {
    ItemType substance;
    Types blocks;             // in the middle layer, besides creatures
    Types ground;             // that lies there
    bool anyGround = false;   // all of it
    bool underWalls = false;  // it may lie under ghost walls
    bool inTheOpen = false;   // only below plain pieces
};
constexpr Rule rules[] = {
    {.substance = ItemType::ice, .blocks = ejectors, .ground = lawnAndSewage, .underWalls = true},
    {.substance = ItemType::highCloud, .ground = lawn},
    // Not kept out by the ejector of its own kind.
    {.substance = ItemType::sewage, .blocks = Types(ejectors).first(3), .anyGround = true},
    {.substance = ItemType::lawn, .anyGround = true, .inTheOpen = true},
};

bool has(Types types, ItemType type) { return std::ranges::find(types, type) != types.end(); }

}  // namespace

bool roomFor(ItemType substance, const Board& board, int column, int row) {
    const auto rule = std::ranges::find(rules, substance, &Rule::substance);
    if (rule == std::end(rules) || board.isEmpty(column, row)) return false;
    if (board.ghostAt(column, row) || board.underBoss.get(column, row) ||
        board.levelData->beltLink(column, row) || (!rule->underWalls && board.underWall.get(column, row)))
        return false;
    if (const Block* block = board.middleBlockAt(column, row);
        block && (has(creatures, block->itemType) || has(rule->blocks, block->itemType)))
        return false;
    if (const GroundElement* ground = board.groundAt(column, row);
        ground && (rule->anyGround || has(rule->ground, ground->itemType)))
        return false;
    if (!rule->inTheOpen) return true;
    const Jewel* piece = board.openJewelAt(column, row);
    return !board.isCellLocked(column, row) && !(piece && piece->isFallingObstacle());
}

bool roomInViewFor(ItemType substance, const Board& board, int column, int row) {
    return liveBoard().isShown(row) && roomFor(substance, board, column, row);
}

}  // namespace game
