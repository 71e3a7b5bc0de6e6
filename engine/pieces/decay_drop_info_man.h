// Colour repeats, by which a level gets easier for players who keep losing it: every few moves an entry of
// the board is given leave to let in five pieces of one colour in a row. GameManager::SetDropDecayNum decides
// when.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine {

class DecayDropInfoMan {
  public:
    void Init() { *this = {}; }  // off
    void Set(int round);         // as the engine's settings say for that round of help
    void Move();                 // the player has made one
    // The colour of the next piece to come in there, in place of the one drawn for it.
    GameEnum::jewelColor Drop(int col, int row, GameEnum::jewelColor color);

  private:
    struct DecayDropInfo {
        GameEnum::jewelColor color{};
        int left = 0;
    };
    int decayDropIntervalMove_ = -1, decayDropRat_ = 0;
    int moveCount_ = 0;                                         // since the last leave
    int dropPool_ = 0;                                          // leaves that no entry has taken yet
    std::unordered_map<int, DecayDropInfo> decayDropInfoDict_;  // by cell
};

}  // namespace engine
