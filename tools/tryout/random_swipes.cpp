#include "tools/tryout/random_swipes.h"

#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/swaps.h"
#include "platform/base/random.h"
#include "platform/base/text.h"

namespace tools {

using engine::Board;
using engine::Cell;
using engine::LevelController;
using engine::liveBoard;

namespace {

LevelController& controller() { return *LevelController::current; }
int below(int end) { return Random::shared().range(0, end); }

void swipeAnywhere() {
    constexpr Cell ways[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    const Board& board = liveBoard();
    const Cell from{below(board.columns), below(board.rows)}, to = from + ways[below(std::size(ways))];
    if (board.onBoard(to.x, to.y)) controller().swaps.swipe(from, to);
}

// Waits for one where there is none.
void makeMove() {
    const std::vector<engine::Match> moves = liveBoard().possibleMoves();
    if (moves.empty()) return;
    const engine::Match& move = moves[size_t(below(int(moves.size())))];
    if (move.jewels[0] && move.jewels[1]) controller().swaps.swap(*move.jewels[0], *move.jewels[1], false);
}

Sequence playList(std::vector<RandomSwipes::Swipe> list, float pause) {
    for (const RandomSwipes::Swipe& next : list) {
        co_await seconds(pause);
        controller().swaps.swipe(next.from, next.to);
    }
}

Sequence goOn(float pause, int possible) {
    while (true) {
        co_await until([] { return controller().isPlayersTurn(); });
        if (below(100) < possible)
            makeMove();
        else
            swipeAnywhere();
        co_await seconds(pause);
    }
}

}  // namespace

std::optional<std::vector<RandomSwipes::Swipe>> RandomSwipes::read(std::string_view text) {
    std::vector<Swipe> swipes;
    for (const std::string_view part : split(text, ',')) {
        std::vector<int> numbers;
        for (const std::string_view word : split(trim(part), ' ')) {
            if (word.empty()) continue;
            const auto number = parseInt(word);
            if (!number || *number < 0 || *number > 99) return {};
            numbers.push_back(int(*number));
        }
        if (numbers.size() != 4) return {};
        swipes.push_back({{numbers[0], numbers[1]}, {numbers[2], numbers[3]}});
    }
    return swipes;
}

// The level's controller runs them, so that they end with it.
void RandomSwipes::play(std::vector<Swipe> list) {
    stop();
    if (LevelController::current) running_ = controller().start(playList(std::move(list), pause));
}

void RandomSwipes::playAtRandom() {
    stop();
    if (LevelController::current) running_ = controller().start(goOn(pause, validPercent));
}

}  // namespace tools
