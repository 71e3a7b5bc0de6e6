// What is to happen with the next frame, after all that this one still does: calls wait here, and are made in
// the order in which they were asked for, before any component's update.
//
//   EventSystem::instance().callLater([this] { showResult(); });
//
// Messages that wait (Message::sendLater) and calls to the level or the game (tellLevelLater, tellGameLater)
// come in the same order.
#pragma once

#include <functional>
#include <vector>

#include "engine/core/singleton.h"

namespace engine {

class EventSystem : public Singleton<EventSystem> {
  public:
    void callLater(std::function<void()> call);

    // Makes all calls that wait, also those that they ask for: once a frame, and before settings are written
    // at pause and quit. An exception is logged and ends only its own call.
    void tick();

    // Forgets them: between tests.
    void clear();

  private:
    std::vector<std::function<void()>> calls_;
    size_t next_ = 0;  // the first that isn't made yet
};

}  // namespace engine
