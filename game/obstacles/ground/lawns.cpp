#include "game/obstacles/ground/lawns.h"

#include "engine/board/level_data.h"
#include "engine/board/of_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/added_kind.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/element_rule.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/room_for.h"
#include "game/obstacles/ground/lawn.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;

DESCRIBE(Lawn) {}

namespace {

struct LawnCount : OfLevel<LawnCount> {
    int cells = 0;  // asked for by every hit
};

const BoardState& board() { return BoardState::instance(); }

bool isLawn(int column, int row) {
    const GroundElement* ground = board().groundAt(column, row);
    return ground && ground->itemType == ItemType::SPREAD;
}

const GrownArea area(ItemType::SPREAD, "leavesSpread");

const AddedKind grows(
    ItemType::SPREAD, [](int) { return 143; },
    [](Object& lawn, int) {
        AssetPool::instance().showEffect("lawnGrow", lawn.position());
        playSound("GrassExtendSound", SoundWay::solo);
        CountedTarget::set(GameEnum::TargetType::LeavesSpread, Lawns::lawnCount());
    });

// What a hit on the cell carries on: a power-up that goes off on lawn spreads it, and so does one on ice.
bool spread(bool spreadsLeaves, int column, int row, bool isLilyPad) {
    const Level* level = BoardHooks::instance().level();
    if (!level) return spreadsLeaves;
    if (spreadsLeaves && !isLilyPad && Lawns::canGrow(*level, column, row))
        AddedKind::addPiece(ItemType::SPREAD, column, row);
    const GroundElement* ground = board().groundAt(column, row);
    return spreadsLeaves || (ground && ground->itemType != ItemType::SEWAGE);
}

const ElementRule lawns({.dealt = [] {
    if (const int cells = Lawns::lawnCount(); cells > 0)
        CountedTarget::set(GameEnum::TargetType::LeavesSpread, cells);
}});

}  // namespace

void Lawn::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    GroundElement::init(c, r, std::move(config));
    GrownArea::redraw(ItemType::SPREAD, currentCell());
    ++LawnCount::instance().cells;
}

int Lawns::lawnCount() { return LawnCount::instance().cells; }

bool Lawns::canGrow(const Level& level, int column, int row) {
    return lawnCount() > 0 && roomFor(ItemType::SPREAD, level, column, row);
}

bool Lawns::leavesSpreadAt(const Level& level, int column, int row) {
    return row >= board().bottom && row <= board().top && isLawn(column, row) &&
           !level.middleBlockAt(column, row) && !level.isCovered(column, row) &&
           !level.levelData->beltLink(column, row);
}

void Lawns::connect() {
    BoardHooks& hooks = BoardHooks::instance();
    hooks.spreadLeaves = spread;
    hooks.leavesCount = lawnCount;
    hooks.leavesBlockedIn = [](Level& level, int column, int row) { return !canGrow(level, column, row); };
    hooks.leavesBlockedAt = [](int column, int row) {
        const Level* level = BoardHooks::instance().level();
        return !level || !canGrow(*level, column, row);
    };
    hooks.hasLeavesIn = [](Level& level, int column, int row) { return leavesSpreadAt(level, column, row); };
    hooks.hasLeavesAt = [](int column, int row) {
        const Level* level = BoardHooks::instance().level();
        return level && leavesSpreadAt(*level, column, row);
    };
    // Lines carry lawn over the gaps of the board.
    hooks.carriesLeavesAt = [](int column, int row) {
        return !board().onBoard(column, row) || lawnCount() < 1 || isLawn(column, row) ||
               board().isEmpty(column, row);
    };
}

}  // namespace game
