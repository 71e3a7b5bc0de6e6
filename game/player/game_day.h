// Notices that a new day has begun, also while the game runs, and takes back what is counted by the day.
#pragma once

#include "engine/core/singleton_component.h"
#include "platform/base/clock.h"

namespace game {

// Names the day, for what is had once a day: "2027/01/15".
std::string todayKey();
// Whether a stored name is today's. Tomorrow's counts, too: the player has flown west since. Older settings
// have the month and the day alone, "115".
bool isToday(std::string_view key);
double secondsOfToday();  // that are left

// What begins anew with each day is a static object beside its own code:
//
//   const EachDay untold([] { toldToday = 0; });
class EachDay {
  public:
    explicit EachDay(void (*begin)());
    static void begin();  // also for a player who starts anew
};

class GameDay : public engine::SingletonComponent<GameDay> {
    COMPONENT(GameDay, SingletonComponentBase)
  public:
    static constexpr float updateInterval = 10;  // seconds

    void create() {}  // by being asked for

  protected:
    void init() override;

  private:
    Sequence watch();
    static void beginDayIfNew();
};

}  // namespace game
