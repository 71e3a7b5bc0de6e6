// Every change of a piece's colour.
#include "engine/board/live_level.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

namespace {

// The board may have waited for a change with its work after a move.
void answerMove() {
    LiveLevel& live = liveLevel();
    if (std::exchange(live.moveUnanswered, false) && !live.holds.dyes) LevelGame::current().takeTurn(false);
}

}  // namespace

void Jewel::changeColor(PieceColor newColor, std::function<void()> changed) {
    if (newColor == color || isColorBomb()) return;
    setColor(newColor);
    look.change([this, newColor, changed = std::move(changed)] {
        if (changed) changed();
        look.setColor(newColor);
        answerMove();
    });
}

void Jewel::setBubbleColor(PieceColor newColor) {
    setColor(newColor);
    look.showBubble(newColor);
}

void Jewel::changeBubbleColor() { start(takeRandomColor()); }

Sequence Jewel::takeRandomColor() {
    co_await until([] { return liveLevel().isAtRest() && !liveLevel().holds.board; });
    const PieceColor drawn = livePieces()->colorWithoutMatch(currentCell());
    const PieceColor next = drawn == PieceColor::none ? color : drawn;
    show(look.colorChange, true);
    setColor(next);
    look.change([this, next] {
        setBubbleColor(next);
        answerMove();
    });
}

}  // namespace engine
