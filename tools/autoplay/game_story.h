// Tells a played level in lines, a move each: which one was made, of how many, and what it brought. Whoever
// judges a level reads it, and sees where moves bring nothing or a goal is met too early.
#pragma once

#include <map>
#include <string>

#include "engine/core/game_enum.h"

namespace engine {
class Jewel;
class Board;
}  // namespace engine

namespace tools {

class GameStory {
  public:
    void rested(const engine::Board& board);  // the board, before the first move and after each
    void moved(const engine::Jewel& piece, const engine::Jewel* partner);
    void ended(const engine::Board& board, bool won);

  private:
    void tellGoals();

    int moves_ = 0;
    std::string move_;
    std::map<engine::GameEnum::TargetType, int> left_;
};

}  // namespace tools
