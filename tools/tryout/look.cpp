// The command "look" of driver scripts: all that counts for the next move, for whoever plays a level by hand
// without seeing it.
#include <iostream>
#include <map>

#include "engine/board/block.h"
#include "engine/board/cover.h"
#include "engine/board/ground_element.h"
#include "engine/board/item_configs.h"
#include "engine/board/live_level.h"
#include "engine/level/board_text.h"
#include "engine/level/level_commands.h"
#include "engine/level/possible_swaps.h"
#include "engine/pieces/jewel.h"
#include "game/config/item_configs_loader.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/driver/driver.h"

namespace tools {

namespace {

using engine::Cell;
using engine::liveBoard;
using platform::concat;

bool isShown(int row) { return row >= liveBoard().bottom && row <= liveBoard().top; }

// The screen that is shown, with the numbers of its rows and columns.
void printBoard() {
    const std::string lines = engine::boardText(liveBoard());
    int row = liveBoard().rows;
    for (const std::string_view line : platform::split(lines, '\n'))
        if (isShown(--row)) std::cout << (row < 10 ? " " : "") << row << "  " << line << "\n";
    std::cout << "    ";
    for (int column = 0; column < liveBoard().columns; ++column) std::cout << column << "     ";
    std::cout << "\n";
}

// What isn't a piece, by its name in the sources of levels and its lives.
class Things {
  public:
    void add(const engine::Element* thing, Cell cell, int lives = 1) {
        if (!thing || !thing->itemConfig() || !isShown(cell.y)) return;
        const auto item = engine::ItemConfigs::instance().find(thing->itemConfig()->id);
        std::string name = item ? item->name : "";
        name.erase(name.find_last_not_of("0123456789 ") + 1);
        if (lives > 1) name += concat(" ", lives);
        cells_[name] += concat(cells_[name].empty() ? "" : ", ", cell.x, " ", cell.y);
    }
    void print() const {
        for (const auto& [name, cells] : cells_) std::cout << name << ": " << cells << "\n";
    }

  private:
    std::map<std::string, std::string> cells_;
};

void printThings() {
    Things things;
    const engine::Board& board = liveBoard();
    for (int row = board.rows - 1; row >= 0; --row)
        for (int column = 0; column < board.columns; ++column) {
            for (const engine::Block* block :
                 {board.middleBlockAt(column, row), board.topBlockAt(column, row)})
                if (block) things.add(block, {column, row}, block->livesLeft);
            const engine::Jewel* piece = board.jewelAt(column, row);
            if (piece && !piece->isPiece()) things.add(piece, {column, row});
        }
    for (const auto& laid : board.laidElements) {
        if (!laid) continue;
        const auto* ground = dynamic_cast<const engine::GroundElement*>(laid.get());
        const auto* cover = dynamic_cast<const engine::Cover*>(laid.get());
        things.add(laid.get(), laid->currentCell(),
                   ground  ? ground->livesLeft
                   : cover ? cover->livesLeft
                           : 1);
    }
    things.print();
}

void look(platform::Driver& driver, const platform::ScriptWords&) {
    game::ItemConfigsLoader::loadForEditor();  // the names of things
    engine::waitForTurn(driver);
    printBoard();
    printThings();
    const engine::LiveLevel& level = engine::liveLevel();
    const bool onTheClock = level.timeLimit > 0;
    std::cout << engine::possibleSwaps(liveBoard()).size() << " swaps; " << engine::targetsText()
              << (onTheClock ? "; seconds left: " : "; moves left: ")
              << (onTheClock ? int(level.run.secondsLeft) : int(level.run.movesLeft)) << "; "
              << engine::enumName(level.mode()) << "\n";
}

const platform::DriverCommand command("look", "", look);

}  // namespace

}  // namespace tools
