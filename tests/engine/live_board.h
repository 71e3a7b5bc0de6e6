// A board with live pieces, for tests of everything that falls and is hit. It is written as text (see
// text_board.h) and lets new pieces in at the top when asked:
//
//   class Falls : public LiveBoard {};
//   TEST_F(Falls, IntoHoles) {
//       deal("r g\n"
//            ". .\n");
//       settle();
//       EXPECT_EQ(text(), ". .\n"
//                         "r g\n");
//   }
#pragma once

#include "engine/board/live_level.h"
#include "engine/board/rope.h"
#include "tests/engine/built_level.h"
#include "tests/engine/item_table.h"
#include "tests/engine/text_board.h"

namespace engine {

class LiveBoard : public BuiltLevel {
  protected:
    ~LiveBoard() override {
        liveLevel().isLanded = false;
        liveLevel().holds.board = 1;
        EventSystem::instance().clear();
    }

    void deal(const std::string& rows) {
        using enum GameEnum::CellLayer;
        const TextBoard board(rows);
        const int columns = board.view.columns;
        LevelConfig config(1, columns, board.view.rows);
        for (int c = 0; c < columns; ++c)
            for (int r = 0; r < config.rows; ++r) {
                const GravityLink* link = board.link(c, r);
                config.setItemId(c, r, gravity, link ? GameDefine::gravityDownId() + int(link->dir) : -1);
                if (!link) config.setItemId(c, r, fixBackground, 1);
            }
        build(config);

        LiveLevel& live = liveLevel();
        live.isLanded = false;
        live.setMode(GameEnum::LevelMode::Play);
        for (int c = 0; c < columns; ++c)
            for (int r = 0; r < config.rows; ++r) {
                for (const bool horizontal : {true, false})
                    if (board.view.rope({c, r}, horizontal)) tie(c, r, horizontal);
                if (const PieceColor color = board.view.color[BoardView::at(c, r)]; color != PieceColor::none)
                    place(color, c, r).fall.landed = true;
            }
    }

    std::vector<Jewel*> pieces() const {
        std::vector<Jewel*> list = pool().allJewels();
        std::erase_if(list, [](const Jewel* piece) { return !piece->acting(); });
        return list;
    }
    bool settled() const {
        const std::vector<Jewel*> all = pieces();
        return std::all_of(all.begin(), all.end(), [](const Jewel* piece) { return piece->isAtRest(); });
    }
    // Until everything rests; fails when that takes longer than half a minute.
    void settle() {
        for (int i = 0; i < 1800; ++i) {
            runFrames();
            if (settled()) return;
        }
        FAIL() << "still moving:\n" << text();
    }

    // The first letters of the pieces' colours; "W" for a colour bomb, "*" for other power-ups.
    std::string text() const {
        std::string result;
        for (int r = liveBoard().rows - 1; r >= 0; --r)
            for (int c = 0; c < liveBoard().columns; ++c) {
                const Jewel* piece = at(c, r);
                result += liveBoard().isEmpty(c, r)               ? '#'
                          : !piece                                ? '.'
                          : piece->color == PieceColor::colorBomb ? 'W'
                          : piece->color == PieceColor::powerup   ? '*'
                                                                  : colorName(piece->color)[0];
                result += c + 1 < liveBoard().columns ? ' ' : '\n';
            }
        return result;
    }

    Jewel* at(int c, int r) const { return pool().jewelAt(c, r); }

  private:
    void tie(int c, int r, bool horizontal) {
        Rope& rope = createObject("Rope").add<Rope>();
        rope.init(horizontal, c, r, 0, 0);
        liveBoard().ropes[CellMath::ropeKey(c, r, horizontal)] = &rope;
    }

    ItemTable items_;
};

}  // namespace engine
