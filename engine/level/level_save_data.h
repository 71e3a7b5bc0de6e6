// The save of a running level: counters, targets, and every element of the board with its state. A level that
// was left in the middle is built from it again (LevelData::createFromSave).
//
// The level controller takes a snapshot whenever the board has come to rest; the game says whether there are
// saves at all, adds what it knows itself, and decides when a snapshot is saved. The save is one of the
// player's settings: it changes together with coins, lives and goods, or not at all.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/board/item_config.h"
#include "engine/board/level_run.h"
#include "engine/core/level_start.h"
#include "engine/core/ordered_map.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "platform/storage/json.h"

namespace engine {

class LevelController;

struct ElementSaveData {
    int row = 0, column = 0;
    int itemId = 0;
    SavedState state;
    Json record = Json::object();

    static ElementSaveData make(Cell pos, const ItemConfig& itemConfig, SavedState state = {});
    // The configuration that the element is made from again; none when the item is no longer known.
    std::shared_ptr<ItemConfig> makeItemConfig() const;
};

struct LevelSaveData {
    std::string configMd5;  // of the level's file
    LevelStart start;       // without what events collect
    LevelRun run;
    bool lessonWaits = false;  // for the first move: the level is dealt anew, and begins with it again
    OrderedMap<GameEnum::CellLayer, std::vector<ElementSaveData>> elementsByLayer;
    Json gameData = Json::object();  // the game's own

    void addElement(GameEnum::CellLayer layer, ElementSaveData element);
    const std::vector<ElementSaveData>& elementsIn(GameEnum::CellLayer layer) const;  // may be empty
    const ElementSaveData* elementAt(GameEnum::CellLayer layer, int column, int row) const;

    // As it is stored (level_save_json.cpp). Reading throws ValueError, with the reason, for a text that is
    // no save or that no level could have written.
    std::string toJson() const;
    static LevelSaveData fromJson(std::string_view text);
};

class LevelSaver : public Singleton<LevelSaver> {
  public:
    // Where earlier versions of the game kept the save.
    static constexpr std::string_view fileName = "LevelSaveData.data";

    bool isEnabled = false;       // by the game's switch; while it is off nothing is loaded, taken or saved
    bool hasSave = false;         // levelSaveData was loaded and is to be used by the next start of its level
    LevelSaveData levelSaveData;  // the loaded one, later the last snapshot

    // Both called by each snapshot, at its end.
    std::function<Json()> gameValues;  // an object whose members go to gameData
    std::function<void(LevelSaveData&)> addGameElements;
    // The player doesn't go on with the saved level, which still is as it was.
    std::function<void()> whenGivenUp;

    // The kind of life (GoodsId) that the running level has cost, until the level ends; 0 for none.
    Stored<int> paidLife{"level_paid_life"};
    // A good (GoodsId) was used in the running level. A game that is killed before the next save gives it
    // back.
    void noteUsed(int good);
    // A good is on its way into the running level. A game that is killed before the next save owes it to the
    // level.
    void noteComing(int good);
    // Coins were paid for the running level. Like its goods they come back when an update of the game has
    // changed it, so that nobody can go on.
    void noteCoins(int coins);
    // What an earlier run owes the level that goes on: once, for whoever brings it there and notes it again.
    std::vector<int> takeOwed();
    // The level that begins was paid for in an earlier run. Answers once.
    bool takePaidStart() { return std::exchange(startIsPaid_, false); }

    // At start-up: looks for a save. With `debug` forgetting it keeps it for the next start. A level that was
    // broken off without leaving one gives back its life and what was on its way.
    bool init(bool encrypt, bool debug);
    void save();
    void forgetSave();  // forgets the save, at the end of its level
    void giveUp();      // the same for a level that was broken off: it is lost
    const Json* gameValue(std::string_view key) const;

    // For the level controller: as it is made, a save of another level is dropped and the choices before the
    // level are taken from that of this one.
    void prepareLevelStart(int level);
    void restore(LevelController& controller);
    void takeLevelSnapshot(const LevelController& controller);

  private:
    bool load();
    void takeOverFile();
    void giveBack(int good) const;
    void giveAllBack();
    void saveElements(const LevelController& controller);
    std::string levelHash(int id);

    Stored<std::string> save_{"level_save"};  // empty for none
    // With a space after each.
    Stored<std::string> usedSinceSave_{"level_used_since_save"}, comingSinceSave_{"level_coming_since_save"};
    Stored<std::string> usedInSave_{"level_used"};  // all that the saved level has used
    Stored<int> coinsPaid_{"level_coins_paid"};
    bool isDebug_ = false, isEncrypted_ = false, owes_ = false, startIsPaid_ = false;
    std::unordered_map<int, std::string> levelHashes_;  // by level
};

}  // namespace engine
