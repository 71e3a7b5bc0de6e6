// Belts: after each move everything on them goes on by one cell, and from an end to the other. Rails carry
// only obstacles; the pieces in their way take the cells that those leave.
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/item_type.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/claim.h"
#include "game/element_rules/turn_step.h"

namespace game {

using namespace engine;

namespace {

constexpr float stepTime = 0.3f;

// What lies in one cell.
struct Load {
    LifeRef<Jewel> jewel;
    Claim held;  // until all have arrived
    Ref<Block> middle, top;
    Cell from, to;
};

void carry(Object& object, const Load& load) {
    const Vec3 end{float(load.to.x), float(load.to.y), object.position().z};
    if (std::abs(load.to.x - load.from.x) + std::abs(load.to.y - load.from.y) < 2) {
        moveTo(object, end.xy(), stepTime).ease(Ease::linear);
        return;
    }
    const Vec2 scale = object.localScale();
    chain()
        .add(scaleTo(object, Vec2{0, 0}, stepTime / 2).ease(Ease::linear))
        .call([object = Ref<Object>(&object), end] { object->setPosition(end); })
        .add(scaleTo(object, scale, stepTime / 2).ease(Ease::linear));
}

void take(Board& board, const BeltLink& link, const BeltLink& next, std::vector<Load>& loads) {
    Load load{
        board.jewelAt(link.column, link.row),    {},          board.middleBlockAt(link.column, link.row),
        board.topBlockAt(link.column, link.row), link.cell(), next.cell()};
    if (load.jewel) load.held = Claim(*load.jewel, &JewelClaims::held);
    for (Component* element :
         {(Component*)load.jewel.get(), (Component*)load.middle.get(), (Component*)load.top.get()})
        if (element) carry(element->object(), load);
    if (load.middle) board.setMiddleBlock(nullptr, link.column, link.row);
    if (load.top) board.setTopBlock(nullptr, link.column, link.row);
    loads.push_back(std::move(load));
}

// False when there is none any more: what broke or left on the way may still be seen for a while.
bool putBlock(Block* block, Cell cell) {
    if (!block || block->livesLeft < 1) return false;
    block->setLocation(cell.x, cell.y);
    block->object().setPosition({float(cell.x), float(cell.y), block->object().position().z});
    return true;
}

void put(Board& board, const Load& load) {
    const Cell cell = load.to;
    if (Jewel* jewel = load.jewel.get(); jewel && jewel->currentCell() == load.from) {
        jewel->setCell(cell.x, cell.y);
        jewel->object().setPosition({float(cell.x), float(cell.y), jewel->object().position().z});
    }
    if (putBlock(load.middle.get(), cell)) board.setMiddleBlock(load.middle.get(), cell.x, cell.y);
    if (putBlock(load.top.get(), cell)) board.setTopBlock(load.top.get(), cell.x, cell.y);
}

// Something large would leave its cells, walkers and their goals their lines: a belt below them stands still.
bool standsFast(const Block& block) {
    using enum GameEnum::ItemType;
    constexpr GameEnum::ItemType ofLines[] = {snail, snailHouse, squirrel, acornHoard};
    return std::ranges::find(ofLines, block.itemType) != std::end(ofLines) ||
           (block.itemConfig() && block.itemConfig()->footprintCells().size() > 1);
}

bool isBlocked(const Board& board, const BeltLink& start) {
    const BeltLink* link = &start;
    do {
        const Block* block = board.middleBlockAt(link->column, link->row);
        if (block && standsFast(*block)) return true;
    } while ((link = link->next) != &start);
    return false;
}

bool holdsObstacle(const Board& board, const BeltLink& link) {
    return board.middleBlockAt(link.column, link.row) || board.topBlockAt(link.column, link.row);
}

// Where what lies in the cell goes: an obstacle to the next one, a piece behind those that push it away.
const BeltLink& nextOnRail(const Board& board, const BeltLink& link) {
    if (holdsObstacle(board, link)) return *link.next;
    const BeltLink* free = &link;
    while (holdsObstacle(board, *free->previous)) free = free->previous;
    return *free;
}

void takeAll(Board& board, const BeltLink& start, std::vector<Load>& loads) {
    std::vector<std::pair<const BeltLink*, const BeltLink*>> ways;
    const BeltLink* link = &start;
    do ways.emplace_back(link, start.isRail ? &nextOnRail(board, *link) : link->next);
    while ((link = link->next) != &start);
    for (const auto& [from, to] : ways)
        if (from != to) take(board, *from, *to, loads);
}

Sequence advanceBelts(Component&) {
    Board& board = liveBoard();
    // The player may have moved while others took their turn.
    const JewelPool& pool = *livePieces();
    co_await until([&] { return pool.haveAllJewelsLanded() && !pool.isDestroyingJewels(); });
    std::vector<Load> loads;
    const BusyCount noMoves(&Holds::board), noMatches(&Holds::matches);
    for (const BeltLink* start : board.levelData->conveyorStartList()) {
        if (start->row < board.bottom || start->row > board.top) continue;
        if (!isBlocked(board, *start)) takeAll(board, *start, loads);
    }
    if (loads.empty()) co_return;  // rails without anything on them
    co_await seconds(stepTime);
    for (const Load& load : loads) put(board, load);
    co_await nextFrame();
}

const TurnStep turn(
    TurnStep::Place::belts,
    [] { return builtBoard() && liveBoard().levelData->needsElementTurns() && liveLevel().holds.falls == 0; },
    &advanceBelts);

}  // namespace

}  // namespace game
