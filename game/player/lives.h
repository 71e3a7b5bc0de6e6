// Lives that come back one by one, a fixed time apart. Stored is the last change: how many there were then,
// and how long the next one would take. Everything later follows from the time, so that nobody has to count
// while a level is played or the game is closed, and a program that was killed has lost nothing.
#pragma once

#include <string_view>

#include "platform/base/clock.h"

namespace game {

struct LifeCount {
    int count = 0;
    double timer = 0;  // seconds until the next one; 0 while none comes back

    // What it has become after so many seconds. Lives come back up to `most`, one each `period`; none with a
    // period below a second.
    LifeCount after(double seconds, int most, double period) const;
    bool operator==(const LifeCount&) const = default;
};

class Lives {
  public:
    struct Keys {
        std::string_view count, timer, date;
    };
    Lives(Keys keys, int (*most)(), double (*period)()) : keys_(keys), most_(most), period_(period) {}

    // A date that lies ahead, as after a wall clock that was set back, becomes the present one, or the time
    // would stand still until then.
    LifeCount now() const;
    int most() const { return most_(); }

    // Takes or gives lives. A life taken from the full number starts the clock. With keepWait the next life
    // takes no longer than it would have at the last change, although others have come back since.
    void change(int number, bool keepWait = false);
    // Undoes the taking of one. Where all have come back by themselves since, it was among them.
    void giveBack();
    bool allCameBack() const;
    // Stores the lives that have come back since the last change, and answers how many.
    int update();

  private:
    struct Change {
        LifeCount lives;  // as it left them
        platform::DateTime date;
    };
    // The full number has a timer here while it came back by itself, and none after a change.
    Change lastChange() const;
    LifeCount after(const Change& before) const;
    void store(LifeCount lives) const;

    Keys keys_;
    int (*most_)();
    double (*period_)();
};

}  // namespace game
