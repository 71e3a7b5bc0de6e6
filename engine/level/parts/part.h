// A part of the level's controller, with a state of its own. It is made with the controller and gone with it,
// and finds the others through it.
#pragma once

#include "engine/board/board_state.h"
#include "platform/scene/component.h"

namespace engine {

class JewelPool;
class Level;
class LevelController;

class LevelPart {
  public:
    explicit LevelPart(LevelController& controller) : controller(controller) {}
    LevelPart(const LevelPart&) = delete;

  protected:
    // Good from the start of the level on.
    Level& level() const;
    JewelPool& pieces() const;

    GameEnum::LevelMode mode() const { return BoardState::instance().mode(); }
    void setMode(GameEnum::LevelMode mode) const { BoardState::instance().setMode(mode); }
    SequenceHandle start(Sequence sequence) const;  // ends with the controller

    LevelController& controller;
};

}  // namespace engine
