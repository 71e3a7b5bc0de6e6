#include "engine/level/board_text.h"

#include "engine/board/block.h"
#include "engine/board/falling_kind.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"

namespace engine {

namespace {

char digit(int number) { return char('0' + std::clamp(number, 0, 9)); }

char pieceSign(const Jewel& jewel) {
    if (const FallingKind* kind = jewel.fallingKind()) return kind->sign;
    if (!jewel.isPiece()) return 'T';
    return jewel.color == PieceColor::colorBomb ? 'W'
           : isPlain(jewel.color)               ? colorName(jewel.color)[0]
                                                : 'P';
}

char powerUpSign(const Jewel& jewel) {
    if (jewel.powerUp() == GameEnum::PowerUpType::line) return jewel.isHorizontal ? '-' : '|';
    return PowerUpKind::of(jewel.effectivePowerUp()).sign;
}

std::string cellText(const Board& board, int c, int r) {
    std::string text = board.isEmpty(c, r) ? "_...." : ".....";
    const Jewel* jewel = board.jewelAt(c, r);
    if (const Block* block = board.middleBlockAt(c, r))
        text[0] = 'X', text[1] = digit(block->livesLeft);
    else if (jewel)
        text[0] = pieceSign(*jewel), text[1] = powerUpSign(*jewel);

    if (board.coverAt(c, r) || board.isCovered(c, r))
        text[2] = '=';
    else if (board.topBlockAt(c, r))
        text[2] = '#';
    else if (jewel && jewel->iceLevel() > 0)
        text[2] = digit(jewel->iceLevel());

    if (board.hasSpawner(c, r))
        text[3] = 'S';
    else if (const Teleporter* end = board.teleporterAt(c, r))
        text[3] = end->entrance ? 'I' : 'O';
    else if (const BeltLink* belt = board.levelData->beltLink(c, r))
        text[3] = "v^<>"[int(belt->dir)];

    const bool above = board.ropeAt(c, r, true), right = board.ropeAt(c, r, false);
    if (above || right) text[4] = above && right ? '+' : above ? '-' : '|';
    return text;
}

}  // namespace

std::string boardText(const Board& board) {
    std::string text;
    for (int r = board.rows - 1; r >= 0; --r)
        for (int c = 0; c < board.columns; ++c)
            text.append(cellText(board, c, r)) += c == board.columns - 1 ? '\n' : ' ';
    if (!text.empty()) text.pop_back();
    return text;
}

}  // namespace engine
