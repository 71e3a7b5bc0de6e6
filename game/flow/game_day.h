// Notices that a new day has begun, also while the game runs, and takes back what is counted by the day.
#pragma once

#include "engine/core/singleton.h"

namespace game {

using namespace platform;

class GameDay : public engine::MonoSingleton<GameDay> {
    COMPONENT(GameDay, MonoSingletonBase)
  public:
    static constexpr float updateInterval = 10;  // seconds

    void Create() {}  // by being asked for

  protected:
    void Init() override;

  private:
    Sequence watch();
    static void CheckNextDay();
};

}  // namespace game
