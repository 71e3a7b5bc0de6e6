// What the engine asks of whoever stands above it: live answers about the level's rules, factories for
// classes that only the game knows, values of the device and of services. Plain functions, filled once at
// start-up (SetEngineDelegate in game/start), which look up the present level themselves; until then each
// gives the empty answer written here. Those for the level's controller are filled by FillLevelHooks
// (engine/level/level_hooks.cpp); the board itself is asked by askLevel (engine/board/ask_board.h).
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "platform/scene/component.h"
#include "platform/storage/json_forward.h"

namespace engine {

class ItemConfBase;
class Kw_Jewel;
class Level;
class Match;
class N_ItemConfig;
struct DropDecayInfo;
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

struct KwMapDataDelegate : Singleton<KwMapDataDelegate> {
    using CellTest = Hook<bool(int col, int row)>;
    using Answer = Hook<bool()>;
    using Cells = Hook<std::span<const int>()>;
    using Text = Hook<std::string()>;

    // The state of the controller. Without one, the first two answer true.
    bool IsGameManagerNull() const { return !GetLevelControllerExists(); }
    bool IsLevelNull() const { return !GetLevelHander(); }
    Answer GetLevelControllerExists;
    Hook<Level*()> GetLevelHander;
    Answer Level_NeedAutoProcess, Level_NeedNormalJewel, Level_IsLevelCompleted, IsSomeThingRunning,
        IsDoubleMissile;
    Hook<bool(bool visiableMove)> NeedAutoProcessHander;

    // Moves, matches and colours.
    Hook<bool(Kw_Jewel* target, Kw_Jewel* destination, bool swingRopes)> HintManager_IsMoveValid;
    Hook<const Match*(std::span<const Match>)> AIGetMatchHander;
    Hook<std::string_view(int c, int r)> GameManager_GetRandomColorWithoutTriple;
    Hook<std::string_view(int c, int r, bool checkConfig, std::span<const std::string_view> ignore)>
        GameManager_GetRandomColorInConfigWithoutTriple;

    // Leaves and lawns. `leavesBlockedAt` is true where leaves may not spread.
    Hook<bool(bool IsLeavesSpread, int pCol, int pRow, bool isLilipad)> GM_LeavesSpread;
    CellTest leavesBlockedAt, Level_GetLeavesSpreadAtLocation, GetLeavesSpreadAtLocationOneHander;
    Hook<bool(Level&, int col, int row)> CanLeavesSpreadAtLocationHander, GetLeavesSpreadAtLocationHander;
    Hook<int()> GetLeavesSpreadNumHander;

    // Score.
    Hook<void(int addition, Vec3 location, bool hidden, std::string_view color, bool IsProcessMatchBomb)>
        HeaderScore_AddScore;
    Hook<int()> HeaderScore_GetScore;

    // Tutorials: levels that have one, cells that a booster's tutorial allows.
    Cells GetHintLevelIdArrayHander, GetGloveHintCoordinateHander, GetLightingHintCoordinateHander,
        GetHVHitHintCoordinateHander;

    // Files, factories, services.
    Hook<std::string(int id)> getLevelFileFolder;
    Text getDeviceIDHander, GetDefaultPlayerNameHander, GetAPIURLHander, GameManager_GetLevelNameForLevelPic;
    Hook<int()> getLevelLogID;
    Hook<const DropDecayInfo*(int id)> getLevelProtectionConf;
    Hook<std::shared_ptr<N_ItemConfig>(GameEnum::itemType)> CreateItemConfigHander;
    Hook<std::shared_ptr<ItemConfBase>(GameEnum::itemType)> CreateItemConfBaseHander;
    Hook<void()> LoginGameSuccessCallback;
};

struct ConfigManagerHandle : Singleton<ConfigManagerHandle> {
    Hook<std::string(int id)> levelResMan_GetLevelRes;
    Hook<const LevelPropertyInfo*(int id)> levelPropertyConfMan_GetInfo;
    // Of the level that comes next in the tower, and of the crown level that does.
    Hook<GameEnum::levelDifficulty()> towerDataGetLevelDifficult, loopLevelData_curLevelDifficulty;
    Hook<int(int id, GameEnum::levelDifficulty)> GetLevelMaxMovesDelegateHandler;  // -1: as its file says
    Hook<float()> loopLevelData_GetCurScoreMul;
};

struct GameDelegate : Singleton<GameDelegate> {
    Hook<bool()> DailyTaskCanOpen;
    // The game's own part of the player's record (VavaraZodadaData::SetBasicParameters).
    Hook<void(Json&record)> appendInfoDict, appendPropsInfoToDict;
};

}  // namespace engine
