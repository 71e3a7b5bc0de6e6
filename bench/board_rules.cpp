// The searches that run after every swap and landing, on a full board of the largest size. Limits: all
// matches 5 µs, best match 10 µs, all possible moves 50 µs, the ordered hint list 0.5 ms.
#include <benchmark/benchmark.h>

#include "engine/rules/match_finder.h"
#include "engine/rules/possible_moves.h"

using namespace engine;

namespace {

BoardView fullBoard() {
    BoardView board;
    board.reset(GameDefine::maxColumns, GameDefine::maxRows);
    platform::Random random(7);
    for (int column = 0; column < board.columns; ++column)
        for (int row = 0; row < board.rows; ++row) {
            const auto cell = BoardView::at(column, row);
            board.id[cell] = 1 + CellMath::cellKey(column, row);
            board.color[cell] = PieceColor(random.range(0, 5));
            board.flags[cell] =
                BoardView::inView | BoardView::matchable | BoardView::swappable | BoardView::reachable;
        }
    return board;
}

void allMatches(benchmark::State& state) {
    const BoardView board = fullBoard();
    MatchList list;
    for (auto _ : state) findAllMatches(board, list);
    state.counters["matches"] = list.length;
}
BENCHMARK(allMatches);

void bestMatch(benchmark::State& state) {
    const BoardView board = fullBoard();
    MatchList list;
    platform::Random random(1);
    for (auto _ : state) {
        findAllMatches(board, list);
        benchmark::DoNotOptimize(findBestMatch(board, 0, 0, list, random));
    }
}
BENCHMARK(bestMatch);

void allPossibleMoves(benchmark::State& state) {
    const BoardView board = fullBoard();
    std::vector<MoveRecord> moves;
    for (auto _ : state) {
        moves.clear();
        for (int row = 0; row < board.rows; ++row)
            for (int column = 0; column < board.columns; ++column) findMoves(board, {column, row}, {}, moves);
    }
    state.counters["moves"] = double(moves.size());
}
BENCHMARK(allPossibleMoves);

void orderedHints(benchmark::State& state) {
    const BoardView board = fullBoard();
    std::vector<MoveRecord> hints;
    platform::Random random(1);
    for (auto _ : state) findHints(board, {}, random, hints);
}
BENCHMARK(orderedHints);

}  // namespace
