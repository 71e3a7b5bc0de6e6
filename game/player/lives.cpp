#include "game/player/lives.h"

#include <algorithm>
#include <cmath>

#include "engine/core/stored_moment.h"
#include "platform/storage/settings.h"

namespace game {

LifeCount LifeCount::after(double seconds, int most, double period) const {
    if (count >= most || period < 1) return {count, 0};
    // A wall clock that was set back makes the wait longer, but by no more than a whole one.
    const double wait = std::min((timer > 0 ? timer : period) - seconds, period);
    if (wait > 0) return {count, wait};
    const double due = 1 + std::floor(-wait / period);
    if (due >= most - count) return {most, 0};
    return {count + int(due), wait + due * period};
}

Lives::Change Lives::lastChange() const {
    constexpr int mostEver = 99'999;  // with all that was given away
    const Settings& settings = Settings::shared();
    return {{std::clamp(settings.getInt(keys_.count, most()), 0, mostEver), settings.getFloat(keys_.timer)},
            engine::storedMoment(keys_.date).date()};  // without a date it was long ago
}

LifeCount Lives::after(const Change& before) const {
    return before.lives.after(Clock::shared().utc().secondsSince(before.date), most(), period_());
}

LifeCount Lives::now() const {
    const Change before = lastChange();
    const LifeCount lives = after(before);
    if (lives.timer > 0 && before.date > Clock::shared().utc()) store(lives);
    return lives;
}

void Lives::store(LifeCount lives) const {
    Settings& settings = Settings::shared();
    settings.setInt(keys_.count, lives.count);
    settings.setFloat(keys_.timer, float(lives.timer));
    engine::storeMoment(keys_.date, Clock::shared().utc());
}

void Lives::change(int number, bool keepWait) {
    const Change before = lastChange();
    LifeCount lives = after(before);
    if (keepWait && lives.count > before.lives.count && before.lives.timer > 0)
        lives.timer = std::min(lives.timer, before.lives.timer);
    lives.count = std::max(lives.count + number, 0);
    store(lives.after(0, most(), period_()));
}

bool Lives::allCameBack() const {
    const Change before = lastChange();
    return before.lives.timer > 0 && after(before).count >= most();
}

void Lives::giveBack() {
    if (!allCameBack()) change(1, true);
}

int Lives::update() {
    const Change before = lastChange();
    const LifeCount lives = after(before);
    if (lives.count > before.lives.count) store({lives.count, lives.timer > 0 ? lives.timer : period_()});
    return lives.count - before.lives.count;
}

}  // namespace game
