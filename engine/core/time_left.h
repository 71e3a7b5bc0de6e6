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

    double seconds() const;  // 0 when it is over
    void set(double seconds);
    // A wall clock that was set back holds the time still until this is called, and so do the seconds alone.
    void update();

  private:
    std::string secondsKey_, dateKey_;
};

}  // namespace engine
