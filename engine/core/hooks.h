// What the engine asks of whoever stands above it, also where no level is played: tables, factories for
// classes that only the game knows, reports. Plain functions, filled once at start-up (connectEngineHooks in
// game/start); until then each gives an empty answer. What the engine asks while a level is played is in
// engine/level/level_game.h.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "platform/scene/component.h"

namespace engine {

class ItemRecord;
class ItemConfig;
struct LevelStart;
struct LevelPropertyInfo;

// An empty slot answers false, none, 0 or an empty text.
template <class Signature>
class Hook;
template <class Result, class... Args>
class Hook<Result(Args...)> {
  public:
    Hook& operator=(Result (*function)(Args...)) {
        function_ = function;
        return *this;
    }
    explicit operator bool() const { return function_; }
    Result operator()(Args... args) const {
        if (function_) return function_(args...);
        if constexpr (!std::is_void_v<Result>) return Result();
    }

  private:
    Result (*function_)(Args...) = nullptr;
};

struct BoardHooks : Singleton<BoardHooks> {
    Hook<bool(const LevelStart&)> hasLesson;
    Hook<void(LevelStart&)> completeStart;  // of the level that it names: what events collect in it

    // Files and factories.
    Hook<std::string(int id)> levelFilePattern;
    Hook<std::shared_ptr<ItemConfig>(GameEnum::ItemType)> createItemConfig;
    Hook<std::shared_ptr<ItemRecord>(GameEnum::ItemType)> createItemRecord;
};

struct ConfigHooks : Singleton<ConfigHooks> {
    Hook<std::string(int id)> levelResources;
    Hook<const LevelPropertyInfo*(int id)> levelPropertyInfo;
    // Of the level that comes next in the tower, and of the crown level that does.
    Hook<GameEnum::LevelDifficulty()> towerLevelDifficulty, crownLevelDifficulty;
    Hook<int(int id, GameEnum::LevelDifficulty)> maxMovesOf;  // -1: as its file says
    Hook<float()> crownLevelScoreFactor;
};

struct GameHooks : Singleton<GameHooks> {
    Hook<bool()> mayVibrate;

    // Reports.
    Hook<void(std::string_view event, int level, std::string_view step)> reportStep;
    Hook<void(int id, std::string_view text)> reportError;
};

}  // namespace engine
