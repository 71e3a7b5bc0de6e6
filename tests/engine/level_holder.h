// Builds and deals a level as the game does, with nobody to play it: for tests and benchmarks of boards.
#pragma once

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/hooks.h"
#include "engine/level/level_hooks.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"

namespace engine {

class LevelHolder {
  public:
    LevelHolder() {
        current_ = this;
        fillLevelHooks();
        BoardHooks& hooks = BoardHooks::instance();
        hooks.hasController = [] { return true; };
        hooks.level = [] { return current_->level.get(); };
        hooks.randomColorToDeal = [](int, int, bool, std::span<const PieceColor>) { return PieceColor::red; };
        BoardState::begin({});
        pool.init();
    }
    LevelHolder(const LevelHolder&) = delete;
    ~LevelHolder() { BoardHooks::instance() = {}; }

    void build(int number) {
        for (Jewel* jewel : pool.allJewels()) jewel->object().setActive(false);
        level = nullptr;
        BoardState::begin({});
        level = std::make_unique<Level>(number, GameEnum::LevelCategory::normal);
        pool.clearCells(level->columns, level->rows);
        if (level->levelConfig) pool.setFullColorPool(*level->colorSwitches);
    }
    void deal() {
        for (int c = 0; c < level->columns; ++c)
            for (int r = 0; r < level->rows; ++r) place(level->levelData->create(c, r, false));
    }
    void place(const LevelCell& cell) {
        for (const LevelCell::Blocks& made : cell.blockInfo)
            for (Cell offset : made.cells)
                level->setMiddleBlock(made.block.get(), cell.column + offset.x, cell.row + offset.y);
    }

    Jewel& place(PieceColor color, int c, int r) {
        Jewel& piece = *pool.takeJewel(color, nullptr);
        piece.object().setActive(true);
        piece.setCell(c, r);
        piece.object().setPosition({float(c), float(r)});
        return piece;
    }
    // A new piece falls into each empty cell where pieces enter, of one colour after another.
    void pour() {
        using enum PieceColor;
        constexpr PieceColor colors[] = {red, green, blue, pink, yellow};
        for (const GravityLink* entry : BoardState::instance().entries) {
            if (!level->isCellEmpty(entry->column, entry->row)) continue;
            Jewel& piece = place(colors[size_t(poured_++) % std::size(colors)], entry->column, entry->row);
            const Cell above = entry->cell() + ChainLink::previousOffset(entry->dir);
            piece.object().setPosition({float(above.x), float(above.y)});
            piece.fall.moving = piece.fall.fromRefill = true;
            piece.fall.direction = ChainLink::directionBetween(above.x, above.y, entry->column, entry->row);
        }
    }

    JewelPool pool;
    std::unique_ptr<Level> level;

  private:
    static inline LevelHolder* current_;
    int poured_ = 0;
};

}  // namespace engine
