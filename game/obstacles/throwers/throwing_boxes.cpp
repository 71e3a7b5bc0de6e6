// Nests and boxes of biscuits: large obstacles that throw out what is in them when they break.
#include "engine/core/item_type.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/large/large_obstacle.h"
#include "game/obstacles/throwers/thrown_kinds.h"

namespace game {

using namespace engine;
using enum GameEnum::ItemType;

namespace {

std::vector<Vec2> cellsOf(const Block& block) {
    std::vector<Vec2> cells;
    for (const auto& part : block.itemConfig()->footprintCells())
        cells.push_back({float(block.column + part.column), float(block.row + part.row)});
    return cells;
}

}  // namespace

// Four eggs, which have to fall off the board.
class Nest : public LargeObstacle {
    COMPONENT(Nest, LargeObstacle)
  protected:
    HitRule hitRule() const override { return {.blowTakesAll = false}; }
    void leave() override { thrownFruit.throwFrom(cellsOf(*this)); }
};
DESCRIBE(Nest) {}

// A present of four biscuits. Only power-ups undo its ribbon.
class CookieBox : public LargeObstacle {
    COMPONENT(CookieBox, LargeObstacle)
  protected:
    HitRule hitRule() const override {
        HitRule rule = LargeObstacle::hitRule();
        if (livesLeft == withRibbon) rule.beside = HitRule::Beside::never;
        return rule;
    }
    void leave() override { thrownCookies.throwFrom(cellsOf(*this)); }

  private:
    static constexpr int withRibbon = 4;  // lives
};
DESCRIBE(CookieBox) {}

static const MissileKind missiles({nest, cookieBox}, livesOf);
static const RemainingWork work({nest}, livesOf);

}  // namespace game
