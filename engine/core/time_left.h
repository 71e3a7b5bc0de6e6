// What lasts for a while from now on, whether the game runs or not: unlimited lives, free boosters. Stored
// are the seconds that were left at one moment, and that moment, so that nobody has to count.
#pragma once

#include <string>

namespace engine {

class TimeLeft {
  public:
    // Older settings may have neither, but the date at which it ends.
    TimeLeft(std::string secondsKey, std::string momentKey, std::string endKey = "")
        : secondsKey_(std::move(secondsKey)), momentKey_(std::move(momentKey)), endKey_(std::move(endKey)) {}

    double seconds() const;  // 0 when it is over; it stays over, whatever becomes of the clock
    void set(double seconds) const;

  private:
    std::string secondsKey_, momentKey_, endKey_;
};

}  // namespace engine
