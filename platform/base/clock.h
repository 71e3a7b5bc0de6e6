// All clocks of the game. Game time advances in ticks of 1/300 s: a frame is 5 ticks, a fixed step 6. The
// wall clock can be replaced, so that scripted runs and tests decide what day it is.
//
// The game's date is that of the wall clock, as long as this can be believed. Much of what a player has ends
// or begins anew by the date, and one start with a wrong clock must not cost it: while the device shows a
// date before the program was built, as after an empty battery, or many decades later, time goes on from
// where it was.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

constexpr int ticksPerSecond = 300;
constexpr int ticksPerFrame = 5;
constexpr int ticksPerFixedStep = 6;
constexpr float frameTime = 1.0f / 60;
constexpr float fixedStepTime = 0.02f;

// How many whole frames a wait of `seconds` lasts: the fewest that cover it, at least one, with a tolerance
// of a hundredth of a frame.
int framesFor(double seconds);

// Whether a counter that was added up frame by frame has reached `limit`, with the same tolerance.
bool reached(double counter, double limit);

// A date with its time of day. Ticks of 100 ns since the first day of year 1, as text and files keep them.
struct DateTime {
    int64_t ticks = 0;

    static constexpr int64_t perSecond = 10'000'000;
    static DateTime of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    // Reads "yyyy/MM/dd HH:mm:ss", tolerating one-digit parts, '-' for '/', and a missing time of day.
    static bool parse(std::string_view text, DateTime& result);

    int year() const;
    int month() const;
    int day() const;
    int hour() const;
    int minute() const;
    int second() const;
    int dayOfYear() const;
    int dayOfWeek() const;  // Sunday is 0
    int64_t unixMilliseconds() const;
    DateTime addSeconds(double seconds) const { return {ticks + int64_t(seconds * perSecond)}; }
    DateTime date() const { return {ticks - ticks % (perSecond * 86400)}; }
    double secondsSince(DateTime earlier) const { return double(ticks - earlier.ticks) / perSecond; }
    std::string text() const;  // "yyyy/MM/dd HH:mm:ss", whatever the language

    auto operator<=>(const DateTime&) const = default;
};

class Clock {
  public:
    // Game time and the number of the frame, both since the program started; they stand still while the game
    // is held.
    double now() const { return double(ticks_) / ticksPerSecond; }
    int64_t ticks() const { return ticks_; }
    int64_t frame() const { return frame_; }

    // Seconds that really passed, also while the game is held or the device sleeps.
    double realTime() const;
    // The date, in the device's time zone and in the one that doesn't change.
    DateTime local() const;
    DateTime utc() const;
    void continueFrom(DateTime utc);  // when the player was here last

    // From now on wall clock and real time are this start value plus game time: scripted and headless runs.
    void useFixed(DateTime localStart);
    // As if the player had set his device's clock.
    void moveWallClock(double seconds);
    void setWallClock(DateTime local);

    // For the frame loop only.
    void advanceFrame();
    void advanceHeldFrame();  // the game is held: only a replaced wall clock goes on
    void reset();

    static Clock& shared();

  private:
    DateTime wallClock() const;  // in UTC
    DateTime earliest() const;
    bool isBelievable(DateTime wall) const;

    int64_t ticks_ = 0;
    int64_t frame_ = 0;
    int64_t heldTicks_ = 0;
    double wallOffset_ = 0;
    bool fixed_ = false;
    DateTime fixedStart_;

    DateTime known_;  // a date that was believed, and the real time then
    double knownAt_ = 0;
};

inline Clock& gameClock() { return Clock::shared(); }

}  // namespace platform
