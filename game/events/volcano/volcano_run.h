// The rules of the volcano trip, without anything that is stored or shown: what time does to it, and how many
// of its players are left after each level.
#pragma once

#include "platform/base/clock.h"
#include "platform/base/random.h"

namespace game {

struct VolcanoRun {
    using DateTime = platform::DateTime;
    enum State { notStart, started, completed, failed, timedOut };

    static constexpr int levels = 10, players = 100, pot = 10'000;
    static constexpr int namedRivals = 15;  // that are seen; the others are a number

    static constexpr double longest = 86400;  // seconds that a trip takes

    State state = notStart;
    DateTime end;  // of a trip that has begun

    static VolcanoRun begin(DateTime now) { return {started, now.addSeconds(longest)}; }
    // What has become of it by now. Whoever has time left plays on; one that is over stays so until the
    // player has seen it, or for a week.
    VolcanoRun asOf(DateTime now) const;
    int secondsLeft(DateTime now) const;  // of the trip, or until the next one

    static int drawFinishers(platform::Random& random);
    // After the level that follows `passed` won ones.
    static int crowdAfter(int passed, int crowd, int finishers, platform::Random& random);
    // Of the named rivals; at the end all finishers but the player.
    static int rivalsAt(int passed, int finishers);

    bool operator==(const VolcanoRun&) const = default;

  private:
    DateTime nextDay() const;  // the midnight after the player has set out: until then he sets out once
};

}  // namespace game
