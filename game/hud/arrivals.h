// What is collected together arrives in the top bar one after another. A plain rule over times in seconds,
// for the flights to the level's targets.
#pragma once

#include <vector>

namespace game {

class Arrivals {
  public:
    // How long a flight takes that begins now: its usual time, and a little more if another one arrives then.
    float flightTime(double now, float usual);

  private:
    std::vector<double> onTheirWay_;  // when each arrives, in order
};

}  // namespace game
