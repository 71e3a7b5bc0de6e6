// Fixture for tests of obstacles: puts them onto the board of a running level and hits them.
//
//   class Crabs : public PlacedObstacles {};
//   TEST_F(Crabs, FeelOnlyWhatHitsThemselves) {
//       open(9101);
//       settle();
//       EXPECT_EQ(livesAfter(put(3102, 4, 4), "me"), "4 3");
//   }
#pragma once

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "game/obstacles/crate.h"
#include "tests/game/played_level.h"

class PlacedObstacles : public PlayedLevel {
  protected:
    game::Crate& put(int item, int column, int row) {
        return place(*engine::LevelCell::createItem(item, column, row, false)->block, column, row);
    }
    game::Crate& place(engine::Block& block, int column, int row) {
        for (const auto& cell : block.itemConfig()->footprintCells()) {
            if (engine::Jewel* piece = at(column + cell.column, row + cell.row))
                piece->object().setActive(false);
            engine::liveBoard().setMiddleBlock(&block, column + cell.column, row + cell.row);
        }
        return dynamic_cast<game::Crate&>(block);
    }
    engine::Jewel* at(int c, int r) { return engine::liveBoard().jewelAt(c, r); }
    engine::BlockHit beside(engine::Jewel* jewel, engine::GameEnum::PowerUpType kind = {}) {
        engine::BlockHit hit;
        hit.jewel = jewel;
        hit.neighborHit = true;
        hit.powerUp = kind;
        return hit;
    }
    engine::BlockHit effect(int index, int strike = -1) {
        engine::BlockHit hit;
        hit.powerUp = engine::GameEnum::PowerUpType::line;
        hit.byEffect = true;
        hit.effectIndex = index;
        hit.blowIndex = strike;
        return hit;
    }

    // The lives of an obstacle after each of some hits: m a match of red pieces beside it, b one of blue
    // ones, e an effect, E the same one again, s a blow, S the same one again; a blank lets 0.25 s pass.
    std::string livesAfter(engine::Block& block, std::string_view hits) {
        std::string lives;
        for (const char sign : hits) {
            if (sign == ' ') {
                runSeconds(0.25);
                continue;
            }
            engine::Jewel& piece = *at(0, 0);
            piece.color = sign == 'b' ? engine::PieceColor::blue : engine::PieceColor::red;
            if (sign == 'e' || sign == 's') ++number_;
            engine::BlockHit hit = sign == 'm' || sign == 'b'   ? beside(&piece)
                                   : sign == 's' || sign == 'S' ? effect(-1, number_)
                                                                : effect(number_);
            hit.column = block.column, hit.row = block.row;
            block.onHit(hit);
            lives += platform::concat(lives.empty() ? "" : " ", block.livesLeft);
        }
        return lives;
    }

  private:
    int number_ = 0;
};
