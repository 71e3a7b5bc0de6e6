// Builds and deals a level as the game does, with nobody to play it: for tests and benchmarks of boards.
#pragma once

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"
#include "platform/scene/world.h"

namespace engine {

class LevelHolder {
  public:
    LevelHolder() {
        live->pieces = std::make_unique<JewelPool>();
        pool().init();
    }
    LevelHolder(const LevelHolder&) = delete;
    ~LevelHolder() { World::shared().clear(); }  // what stands on a board goes before it

    // The next one has the same pieces.
    void begin(int number = 1) {
        std::unique_ptr<JewelPool> pieces = std::move(live->pieces);
        live.emplace(LevelStart{.number = number});
        live->pieces = std::move(pieces);
    }
    void build(int number) {
        for (Jewel* jewel : pool().allJewels()) jewel->object().setActive(false);
        begin(number);
        live->build();
        pool().clearCells(liveBoard().columns, liveBoard().rows);
        if (liveBoard().levelConfig) pool().setFullColorPool(liveBoard().levelConfig->settings.colorSwitches);
    }
    void deal() {
        for (int c = 0; c < liveBoard().columns; ++c)
            for (int r = 0; r < liveBoard().rows; ++r) place(liveBoard().levelData->create(c, r, false));
    }
    void place(const LevelCell& cell) {
        for (const LevelCell::Blocks& made : cell.blockInfo)
            for (Cell offset : made.cells)
                liveBoard().setMiddleBlock(made.block.get(), cell.column + offset.x, cell.row + offset.y);
    }

    Jewel& place(PieceColor color, int c, int r) {
        Jewel& piece = *pool().takeJewel(color, nullptr);
        piece.object().setActive(true);
        piece.setCell(c, r);
        piece.object().setPosition({float(c), float(r)});
        return piece;
    }
    // A new piece falls into each empty cell where pieces enter, of one colour after another.
    void pour() {
        using enum ColorNumber;
        constexpr PieceColor colors[] = {red, green, blue, pink, yellow};
        for (const GravityLink* entry : liveBoard().entries) {
            if (!liveBoard().isCellEmpty(entry->column, entry->row)) continue;
            Jewel& piece = place(colors[size_t(poured_++) % std::size(colors)], entry->column, entry->row);
            const Cell above = entry->cell() + ChainLink::previousOffset(entry->dir);
            piece.object().setPosition({float(above.x), float(above.y)});
            piece.fall.moving = piece.fall.fromRefill = true;
            piece.fall.direction = ChainLink::directionBetween(above.x, above.y, entry->column, entry->row);
        }
    }

    JewelPool& pool() const { return *live->pieces; }
    std::optional<LiveLevel> live{std::in_place};

  private:
    int poured_ = 0;
};

}  // namespace engine
