// Levels of the map that play themselves, one after the other, with all that is around them: each begins at
// its start window, moves by its own hints, and goes on from the window at its end, as a player would. For
// testers; the panel "Levels alone" starts it with the settings of SelfPlaySettings. What came of it is in
// "levelLoop.txt" in the data folder.
#pragma once

#include "platform/scene/component.h"

namespace tools {

class MapRun : public Component {
    COMPONENT(MapRun, Component)
  public:
    static constexpr std::string_view report = "levelLoop.txt";

    static void begin();  // anew, if one is under way
    static void end();
    static bool running();

  private:
    Sequence run();
    void press();  // what a player would press now
    void note(bool won);
    void next();
    bool isOver() const;  // but for the way back to the map

    int level_ = 0, loop_ = 0, failures_ = 0;
    bool plays_ = false;  // a level whose result isn't noted yet
};

}  // namespace tools
