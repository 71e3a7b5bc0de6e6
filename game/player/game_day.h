// Notices that a new day has begun, also while the game runs, and takes back what is counted by the day.
#pragma once

#include "engine/core/singleton_component.h"
#include "platform/base/clock.h"

namespace game {

// Names a day, for what is had once a day. Months and days aren't told apart: 1 November is the same as 11
// January.
std::string dayKey(platform::DateTime date);
std::string todayKey();
double secondsOfToday();  // that are left

// What begins anew with each day is a static object beside its own code:
//
//   const EachDay untold([] { toldToday = 0; });
class EachDay {
  public:
    explicit EachDay(void (*begin)());
    static void begin();  // also for a player who starts anew
};

using namespace platform;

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
