#include "engine/level/level_game.h"

namespace engine {

LevelGame& LevelGame::current() {
    static LevelGame none;
    return current_ ? *current_ : none;
}

LevelGame::~LevelGame() {
    if (current_ == this) current_ = nullptr;
}

}  // namespace engine
