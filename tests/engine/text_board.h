// A board for tests of the rules, written as it looks: rows from the top, cells apart by blanks. A cell
// begins with
//   r g b p y o   a piece of that colour        L B M   a line, bomb or missile
//   W             a colour bomb                 D       a red dye piece
//   .             an empty cell                 #       no cell of the board
// and may go on with marks of its piece
//   =  can't be matched now    !  can't be swapped    +  in an ice shell
//   /  under a covering block  ?  out of view
// or of the cell
//   ~  covered    *  reserved for something thrown    |  rope on its right edge    -  rope on its upper edge
//   < > ^  pieces come in moving that way instead of down    x  fruit doesn't leave the board here
#pragma once

#include <deque>
#include <sstream>
#include <string>

#include "engine/core/power_up_type.h"
#include "engine/rules/board_view.h"
#include "engine/rules/cell_chain.h"
#include "engine/rules/drop_route.h"

namespace engine {

class TextBoard {
  public:
    explicit TextBoard(const std::string& text) {
        std::vector<std::vector<std::string>> rows;
        std::istringstream lines(text);
        for (std::string line, word; std::getline(lines, line);) {
            std::vector<std::string> row;
            for (std::istringstream words(line); words >> word;) row.push_back(word);
            if (!row.empty()) rows.push_back(std::move(row));
        }
        view.reset(int(rows.at(0).size()), int(rows.size()));
        for (int row = 0; row < view.rows; ++row)
            for (int column = 0; column < view.columns; ++column)
                readCell({column, row}, rows[size_t(view.rows - 1 - row)].at(size_t(column)));
        linkGravity();
    }

    TextBoard(const TextBoard&) = delete;  // the links point to one another

    BoardView view;
    GravityLinks gravity;
    std::vector<const GravityLink*> entries;  // where new pieces come in from outside

    static int id(int column, int row) { return 1 + CellMath::cellKey(column, row); }
    const GravityLink* link(int column, int row) const {
        GravityLink* const* found = findValue(gravity, CellMath::cellKey(column, row));
        return found ? *found : nullptr;
    }

    // "2,0 1,0" for some cells.
    template <class Cells>
    static std::string text(const Cells& cells) {
        std::string result;
        for (BoardView::Index index : cells) {
            if (!result.empty()) result += ' ';
            const Cell cell = BoardView::cell(index);
            result += index < 0 ? "-" : std::to_string(cell.x) + ',' + std::to_string(cell.y);
        }
        return result;
    }

  private:
    using F = BoardView;

    void readCell(Cell cell, const std::string& word) {
        const BoardView::Index i = BoardView::at(cell);
        uint32_t& flags = view.flags[i];
        if (word[0] == '#') {
            flags = F::cellLocked;
            return;
        }
        flags = F::reachable;
        if (word[0] == '.')
            flags |= F::cellEmpty;
        else
            putPiece(i, cell, word[0]);

        GravityLink& link = links_.emplace_back(cell.x, cell.y, GameEnum::Direction4::down);
        gravity[CellMath::cellKey(cell)] = &link;
        struct Mark {
            char letter;
            uint32_t cleared = 0, set = 0;
            GameEnum::Direction4 dir = GameEnum::Direction4::down;
        };
        static constexpr Mark marks[] = {{'=', F::matchable},
                                         {'!', F::swappable},
                                         {'+', 0, F::shelled},
                                         {'/'},
                                         {'?', F::inView},
                                         {'~', 0, F::covered | F::cellLocked},
                                         {'*', F::cellEmpty, F::reserved},
                                         {'|', 0, F::ropeOnRight},
                                         {'-', 0, F::ropeAbove},
                                         {'<', 0, 0, GameEnum::Direction4::left},
                                         {'>', 0, 0, GameEnum::Direction4::right},
                                         {'^', 0, 0, GameEnum::Direction4::up},
                                         {'x'}};
        for (char letter : word.substr(1)) {
            const auto mark =
                std::find_if(std::begin(marks), std::end(marks), [&](auto& m) { return m.letter == letter; });
            if (mark == std::end(marks)) throw std::invalid_argument("no mark of a test board: " + word);
            flags = (flags & ~mark->cleared) | mark->set;
            if (mark->dir != GameEnum::Direction4::down) link.dir = mark->dir;
            if (letter == 'x') link.fruitExit = false;
            if (letter == '/') view.id[i] = 0;
        }
    }

    void putPiece(BoardView::Index i, Cell cell, char letter) {
        using GameEnum::PowerUpType;
        const struct {
            char letter;
            PieceColor color;
            PowerUpType powerUp;
        } kinds[] = {{'r', PieceColor::red, PowerUpType::none},
                     {'g', PieceColor::green, PowerUpType::none},
                     {'b', PieceColor::blue, PowerUpType::none},
                     {'p', PieceColor::pink, PowerUpType::none},
                     {'y', PieceColor::yellow, PowerUpType::none},
                     {'o', PieceColor::orange, PowerUpType::none},
                     {'L', PieceColor::powerup, PowerUpType::line},
                     {'B', PieceColor::powerup, PowerUpType::bomb},
                     {'M', PieceColor::powerup, PowerUpType::missile},
                     {'W', PieceColor::colorBomb, PowerUpType::colorBomb},
                     {'D', PieceColor::red, PowerUpType::dye}};
        for (const auto& kind : kinds) {
            if (kind.letter != letter) continue;
            view.id[i] = id(cell.x, cell.y);
            view.color[i] = kind.color;
            view.powerUp[i] = uint8_t(kind.powerUp);
            view.flags[i] |= F::inView | F::matchable | F::swappable;
            if (kind.powerUp == PowerUpType::none) view.flags[i] |= F::plain | F::throwTarget;
            return;
        }
        throw std::invalid_argument(std::string("no piece of a test board: ") + letter);
    }

    void linkGravity() {
        for (GravityLink& link : links_) {
            const Cell above = link.cell() + ChainLink::previousOffset(link.dir);
            GravityLink* const* upstream = findValue(gravity, CellMath::cellKey(above));
            if (!view.onBoard(above)) {
                link.atEdge = true;
                entries.push_back(&link);
            } else if (upstream && !GravityLink::areOpposite(link.dir, (*upstream)->dir)) {
                link.previous = *upstream;
                link.sibling = std::exchange((*upstream)->next, &link);
            }
        }
    }

    std::deque<GravityLink> links_;
};

}  // namespace engine
