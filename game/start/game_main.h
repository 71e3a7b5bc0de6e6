// The game's life from its start to its end. startGame() brings everything up in a fixed order, before the
// first scene; the component that it leaves behind hears of pauses and of the end, in all scenes.
#pragma once

#include <span>
#include <string_view>

#include "engine/core/singleton_component.h"
#include "platform/base/clock.h"

namespace game {

class GameMain : public engine::SingletonComponent<GameMain> {
    COMPONENT(GameMain, SingletonComponentBase)
  public:
    struct Step {
        std::string_view name;
        void (*run)();
    };
    // Each needs those before it. The stored settings are there already.
    static std::span<const Step> steps();
    static void startGame();

    // Only the steps that levels need, for tools and tests that want levels without the rest of the game.
    static void startForLevels();
    // Parts of it that tests may want alone.
    static void connectEngineHooks();  // BoardHooks, GameHooks and the loader of items
    static void connectConfigHooks();  // ConfigHooks

    void onPause(bool paused) override;
    void onQuit() override;
    void onSceneLoaded(std::string_view scene) override;

  private:
    DateTime pausedAt_;
};

}  // namespace game
