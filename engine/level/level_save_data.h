// The save of a running level: counters, targets, and every element of the board with its state. A level that
// was left in the middle is built from it again (LevelData::CreateBySaveData).
//
// The level controller takes a snapshot whenever the board has come to rest; the game says whether there are
// saves at all, adds what it knows itself, and decides when a snapshot is saved. The save is one of the
// player's settings: it changes together with coins, lives and goods, or not at all.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/board/item_config.h"
#include "engine/board/level_target_info.h"
#include "engine/core/ordered_map.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "platform/storage/json.h"

namespace engine {

class GameManager;

struct ElementSaveData {
    int row = 0, col = 0;
    int itemId = 0;
    SavedState state;
    Json dynamicConfig = Json::object();

    static ElementSaveData CreateAElementSaveData(KwVector2Int pos, const N_ItemConfig& itemConfig,
                                                  SavedState state = {});
    // The configuration that the element is made from again; none when the item is no longer known.
    std::shared_ptr<N_ItemConfig> makeItemConfig() const;
};

struct LevelSaveData {
    std::string configMd5;  // of the level's file
    GameEnum::levelCategory levelCategory{};
    int LevelId = 0;
    int CurrentMoves = 0, CurrentScore = 0;
    OrderedMap<GameEnum::TargetType, LevelTargetInfo> targetInfoDict;
    std::unordered_map<int, int> DataInGame;  // ItemStatistics
    int buyMoveTimesCurLevel = 0, AddMoveTimes = 0, AddMoveFailId = 0;
    int NoMatchResetTimes_RECORD = 0, SwipNoPowerUPMoves_RECORD = 0, SwipHasPowerUPMoves_RECORD = 0;
    bool HaveAdDoubleMissile = false;
    int BeginChooseOne = 0, BeginChooseTwo = 0, BeginChooseThree = 0;
    bool doubleMissileByBeginItem = false, showChoosedItem = false;
    int CollectJewelNum = 0, PowerUpMissileNum = 0;
    int DropDecayNum = 0, DropDecayRound = 0;  // the help that it began with
    OrderedMap<GameEnum::itemDataType, std::vector<ElementSaveData>> ElementSaveDataDict;
    int Buy_addMoveCount_RECORD = 0;
    Json CustomSaveData = Json::object();  // the game's own

    void AddElementSaveData(GameEnum::itemDataType layer, ElementSaveData element);
    const std::vector<ElementSaveData>& GetElementSaveDataList(
        GameEnum::itemDataType layer) const;  // may be empty
    const ElementSaveData* GetElementSaveData(GameEnum::itemDataType layer, int col, int row) const;

    // As it is stored (level_save_json.cpp). Reading throws ValueError, with the reason, for a text that is
    // no save or that no level could have written.
    std::string toJson() const;
    static LevelSaveData fromJson(std::string_view text);
};

class LevelSaveDataHandler : public Singleton<LevelSaveDataHandler> {
  public:
    // Where earlier versions of the game kept the save.
    static constexpr std::string_view fileName = "LevelSaveData.data";

    bool IsEnable = false;        // by the game's switch; while it is off nothing is loaded, taken or saved
    bool HasSaveData = false;     // levelSaveData was loaded and is to be used by the next start of its level
    LevelSaveData levelSaveData;  // the loaded one, later the last snapshot

    // Both called by each snapshot, at its end.
    std::function<Json()> customSaveDataFun;  // an object whose members go to CustomSaveData
    std::function<void(LevelSaveData&)> gameSaveDataFun;

    // The kind of life (ITEM_ID) that the running level has cost, until the level ends; 0 for none.
    Stored<int> paidLife{"level_paid_life"};
    // A good (ITEM_ID) was used in the running level. A game that is killed before the next save gives it
    // back.
    void noteUsed(int good);
    // A good is on its way into the running level. A game that is killed before the next save owes it to the
    // level.
    void noteComing(int good);
    // What an earlier run owes the level that goes on: once, for whoever brings it there and notes it again.
    std::vector<int> takeOwed();

    // At start-up: looks for a save. With `debug` forgetting it keeps it for the next start. A level that was
    // broken off without leaving one gives back its life and what was on its way.
    bool Init(bool encrypt, bool debug);
    void Save();
    // Forgets the save, at the end of its level or when the player doesn't want to go on with it.
    void DeleteSaveFile();
    const Json* GetCumstomData(std::string_view key) const;

    // For the level controller: as it is made, a save of another level is dropped and the choices before the
    // level are taken from that of this one.
    void prepareLevelStart(int level);
    void SetBySaveData(GameManager& controller);
    void TakeLevelSnapshot(const GameManager& controller);

  private:
    bool load();
    void takeOverFile();
    void giveBack(int good) const;
    void SaveEleData(const GameManager& controller);
    std::string GetLevelConfigHashCode(int id);

    Stored<std::string> save_{"level_save"};  // empty for none
    // With a space after each.
    Stored<std::string> usedSinceSave_{"level_used_since_save"}, comingSinceSave_{"level_coming_since_save"};
    bool IsDebug_ = false, IsEncrypt_ = false, owes_ = false;
    std::unordered_map<int, std::string> levelConfigHashDict_;  // by level
};

}  // namespace engine
