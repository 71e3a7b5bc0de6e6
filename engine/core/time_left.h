// What lasts for a while from now on, whether the game runs or not: unlimited lives, free boosters. Stored
// are the seconds that were left at one moment, and its date, so that nobody has to count. Older settings
// hold only one of them: the seconds, or the date at which it ends.
#pragma once

#include <string>

namespace engine {

class TimeLeft {
  public:
    TimeLeft(std::string secondsKey, std::string dateKey)
        : secondsKey_(std::move(secondsKey)), dateKey_(std::move(dateKey)) {}

    // 0 when it is over. A date that lies ahead, as after a wall clock that was set back, becomes the present
    // one, or the time would stand still until then.
    double seconds() const;
    void set(double seconds) const;

  private:
    std::string secondsKey_, dateKey_;
};

}  // namespace engine
