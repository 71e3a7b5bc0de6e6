// What is collected together arrives in the top bar one after another, and is heard as one run that climbs.
// Plain rules over times in seconds, for the flights to the level's targets.
#pragma once

#include <string_view>
#include <vector>

namespace game {

class Arrivals {
  public:
    // How long a flight takes that begins now: its usual time, and a little more if another one arrives then.
    float flightTime(double now, float usual);
    // Played as one arrives; none for those that come together with the one before.
    std::string_view sound(double now);

  private:
    std::vector<double> onTheirWay_;  // when each arrives, in order
    double heard_ = -1;
    size_t note_ = 0;
};

}  // namespace game
