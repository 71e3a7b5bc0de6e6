#include "game/events/volcano/volcano_run.h"

#include <algorithm>
#include <array>

#include "platform/base/to_int.h"

namespace game {

namespace {

constexpr double day = 86400;

VolcanoRun::DateTime midnightAfter(VolcanoRun::DateTime now) { return now.date().addSeconds(day); }

}  // namespace

VolcanoRun::DateTime VolcanoRun::nextDay() const { return midnightAfter(end.addSeconds(-longest)); }

VolcanoRun VolcanoRun::asOf(DateTime now) const {
    VolcanoRun run = *this;
    if ((state == started || state == failed) && end <= now) run.state = timedOut;
    if (state == completed && nextDay() <= now) run.state = notStart;
    if (run.state == timedOut && now.secondsSince(end) > 7 * day) run.state = notStart;
    return run;
}

int VolcanoRun::secondsLeft(DateTime now) const {
    const State present = asOf(now).state;
    if (present == timedOut) return 0;
    const DateTime next = present == notStart ? midnightAfter(now) : present == completed ? nextDay() : end;
    return platform::toInt(next.secondsSince(now));
}

int VolcanoRun::drawFinishers(platform::Random& random) {
    constexpr int percentFew = 30;
    return random.range(0, 100) < percentFew ? random.range(5, 8) : random.range(8, 13);
}

int VolcanoRun::crowdAfter(int passed, int crowd, int finishers, platform::Random& random) {
    constexpr std::array least{75, 65, 55, 45, 35, 25, 20, 16};
    if (passed >= levels - 1) return finishers;
    if (passed == 0) return random.range(least[0], 90);
    return random.range(passed < int(least.size()) ? least[size_t(passed)] : finishers + 1, crowd);
}

int VolcanoRun::rivalsAt(int passed, int finishers) {
    const int atEnd = std::clamp(finishers - 1, 0, namedRivals);
    return namedRivals - (namedRivals - atEnd) * std::clamp(passed, 0, levels) / levels;
}

}  // namespace game
