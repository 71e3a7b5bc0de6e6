// What a level file says about the item of one cell beyond its id: which teleporters belong together, what a
// spawner spawns, the colours of a windmill. Records read and write themselves as JSON objects with short
// keys.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/storage/json_forward.h"

namespace engine {

using platform::Json;

// One thing that a spawner may spawn instead of a plain piece.
struct SpawnPick {
    int chance = 0;         // per cent
    int itemId = -1;        // -1: an empty slot, left out when written
    int boardLimit = 0;     // as many on the board at once; 0: any number
    int levelLimit = 0;     // as many in the whole level; 0: any number
    int iceShellLevel = 0;  // in an ice shell

    static SpawnPick from(const Json& json);
    Json toJson() const;
};

struct SpawnConfig {
    int column = 0, row = 0;
    bool show = false;  // has a picture, with the icons of previewIds
    int interval = 0;   // plain pieces between two picks from picks
    std::vector<SpawnPick> picks;
    std::vector<int> itemIds;  // spawned in this order before any pick
    std::vector<int> previewIds;
    bool loop = false;  // itemIds begins again and again, unless loopTimes says how often
    int loopTimes = 0;

    static SpawnConfig from(const Json& json);
    void copyForCell(const SpawnConfig& c, int column, int row);
    Json toJson() const;
};

// The settings of one item in one cell.
class ItemRecord {
  public:
    virtual ~ItemRecord() = default;

    int column = 0, row = 0;
    GameEnum::CellLayer cellLayer{};
    GameEnum::ItemType itemType{};  // also tells which class reads the record
    Cell size;                      // of items that each level sizes for itself

    void setPosition(int column, int row, Cell newSize) {
        this->column = column, this->row = row, size = newSize;
    }
    virtual void copyForCell(const ItemRecord& source, int column, int row);  // of the same class
    void read(const Json& json);
    Json toJson() const;

  protected:
    // Each field of the record's class by its key, as a whole number that may be changed.
    using NumberVisit = std::function<void(const char* key, int& number)>;
    virtual void eachNumber(const NumberVisit&) {}
    virtual bool allFieldsNeeded() const { return false; }
    [[noreturn]] static void refuse(const char* key, int number);
};

}  // namespace engine
