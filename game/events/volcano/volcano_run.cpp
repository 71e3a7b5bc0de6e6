#include "game/events/volcano/volcano_run.h"

#include <algorithm>
#include <array>

#include "platform/base/to_int.h"

namespace game {

namespace {

constexpr double day = 86400;

VolcanoRun::DateTime midnightAfter(VolcanoRun::DateTime now) { return now.date().addSeconds(day); }

// Also when it lies further ahead than it ever was: the clock was wrong then, or is now.
bool hasPassed(VolcanoRun::DateTime moment, VolcanoRun::DateTime now) {
    return moment <= now || moment.secondsSince(now) > 2 * day;
}

}  // namespace

VolcanoRun VolcanoRun::begin(DateTime now) { return {started, midnightAfter(now), now.addSeconds(day)}; }

VolcanoRun VolcanoRun::asOf(DateTime now) const {
    VolcanoRun run = *this;
    if ((state == started || state == failed) && hasPassed(end, now)) run.state = timedOut;
    if (state == completed && hasPassed(nextDay, now)) run.state = notStart;
    if (run.state == timedOut && now.secondsSince(end) > 7 * day) run.state = notStart;
    if (run.state == notStart) run.nextDay = midnightAfter(now);
    return run;
}

int VolcanoRun::secondsLeft(DateTime now) const {
    const VolcanoRun run = asOf(now);
    if (run.state == timedOut) return 0;
    return platform::toInt(
        (run.state == started || run.state == failed ? run.end : run.nextDay).secondsSince(now));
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
