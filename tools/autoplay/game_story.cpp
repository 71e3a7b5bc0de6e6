#include "tools/autoplay/game_story.h"

#include <iostream>

#include "engine/board/live_level.h"
#include "engine/core/enum_names.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/board_text.h"
#include "engine/level/possible_swaps.h"
#include "engine/pieces/jewel.h"
#include "platform/base/log.h"

namespace tools {

using platform::concat;

namespace {

constexpr int movesBetweenBoards = 6;

std::string placeOf(const engine::Jewel& piece) {
    std::string text = concat(piece.column, ",", piece.row);
    if (piece.hasPowerUp()) text += concat(" (", engine::enumName(piece.powerUp()), ")");
    return text;
}

}  // namespace

void GameStory::rested(const engine::Board& board) {
    if (moves_ > 0) {
        std::cout << moves_ << ". " << move_ << ":";
        tellGoals();
    }
    if (moves_ % movesBetweenBoards == 0) std::cout << "\n" << engine::boardText(board) << "\n";
    if (moves_ == 0) tellGoals();
}

void GameStory::tellGoals() {
    for (const auto& [type, goal] : engine::liveLevel().run.targets) {
        const int now = goal.completed ? 0 : goal.remaining();
        const auto [place, isNew] = left_.try_emplace(type, now);
        std::cout << "  " << engine::enumName(type) << " " << now;
        if (const int brought = place->second - now; brought != 0)
            std::cout << (brought > 0 ? " (-" : " (+") << std::abs(brought) << ")";
        place->second = now;
    }
    std::cout << "\n";
}

void GameStory::moved(const engine::Jewel& piece, const engine::Jewel* partner) {
    ++moves_;
    const size_t choices = engine::possibleSwaps(engine::liveBoard()).size();
    move_ =
        concat(partner ? "swap " + placeOf(piece) + " with " + placeOf(*partner) : "tap " + placeOf(piece),
               ", one of ", choices);
}

void GameStory::ended(const engine::Board& board, bool won) {
    moves_ = std::max(moves_, 1);
    std::cout << moves_ << ". " << move_ << ":";
    tellGoals();
    std::cout << "\n" << engine::boardText(board) << "\n" << (won ? "won" : "lost") << "\n";
}

}  // namespace tools
