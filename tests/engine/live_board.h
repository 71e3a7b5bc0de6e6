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

#include "engine/board/rope.h"
#include "tests/engine/built_level.h"
#include "tests/engine/item_table.h"
#include "tests/engine/text_board.h"

namespace engine {

class LiveBoard : public BuiltLevel {
  protected:
    ~LiveBoard() override {
        KwMapData::Instance().isLanded = KwMapData::Instance().allowMove = false;
        EventSystem::Instance().Clear();
    }

    void deal(const std::string& rows) {
        using enum GameEnum::itemDataType;
        const TextBoard board(rows);
        const int columns = board.view.columns;
        N_LevelConfig config(1, columns, board.view.rows);
        for (int c = 0; c < columns; ++c)
            for (int r = 0; r < config.row; ++r) {
                const GravityInfo* link = board.link(c, r);
                config.SetItemId(c, r, gravity, link ? GameDefine::GetGravityDownId() + int(link->dir) : -1);
                if (!link) config.SetItemId(c, r, fixBackground, 1);
            }
        build(config);

        KwMapData& map = KwMapData::Instance();
        map.allowMove = true;
        map.isLanded = false;
        map.setGameMode(GameEnum::GameModes::Play);
        for (int c = 0; c < columns; ++c)
            for (int r = 0; r < config.row; ++r) {
                for (const bool horizontal : {true, false})
                    if (board.view.rope({c, r}, horizontal)) tie(c, r, horizontal);
                if (const PieceColor color = board.view.color[BoardView::at(c, r)]; color != PieceColor::none)
                    place(pieceColorName(color), c, r).IsLanded = true;
            }
    }

    std::vector<Kw_Jewel*> pieces() const {
        std::vector<Kw_Jewel*> list = pool.GetJewels();
        std::erase_if(list, [](const Kw_Jewel* piece) { return !piece->IsActive; });
        return list;
    }
    bool settled() const {
        const std::vector<Kw_Jewel*> all = pieces();
        return std::all_of(all.begin(), all.end(),
                           [](const Kw_Jewel* piece) { return piece->IsJewelLanded(); });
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
        for (int r = level->Rows - 1; r >= 0; --r)
            for (int c = 0; c < level->Columns; ++c) {
                const Kw_Jewel* piece = at(c, r);
                result += level->IsEmpty(c, r)        ? '#'
                          : !piece                    ? '.'
                          : piece->color == "orb"     ? 'W'
                          : piece->color == "powerup" ? '*'
                                                      : piece->color[0];
                result += c + 1 < level->Columns ? ' ' : '\n';
            }
        return result;
    }

    Kw_Jewel* at(int c, int r) const { return pool.GetJewelAtCoordination(c, r, false); }

  private:
    void tie(int c, int r, bool horizontal) {
        Rope& rope = createObject("Rope").add<Rope>();
        rope.Init(horizontal, c, r, 0, 0);
        KwMapData::Instance().ropeDict[Utils::RopeCoordinate2Int(c, r, horizontal)] = &rope;
    }

    ItemTable items_;
};

}  // namespace engine
