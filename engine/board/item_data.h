// What a level file says about the item of one cell beyond its id: which teleporters belong together, what a
// spawner spawns, the colours of a windmill. Records read and write themselves as JSON objects with short
// keys.
#pragma once

#include <climits>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/storage/json_forward.h"

namespace engine {

using platform::Json;

// One thing that a spawner may spawn instead of a plain piece.
struct SpawnEleConfig {
    int prob = 0;          // per cent
    int itemID = -1;       // -1: an empty slot, left out when written
    int mapLimit = 0;      // as many on the board at once; 0: any number
    int gameLimit = 0;     // as many in the whole level; 0: any number
    int iceSellLevel = 0;  // in an ice shell

    static SpawnEleConfig from(const Json& jsonDict);
    Json GetJsonDict() const;
};

struct SpawnConfig {
    int col = 0, row = 0;
    bool show = false;  // has a picture, with the icons of showIdList
    int interval = 0;   // plain pieces between two picks from eleList
    std::vector<SpawnEleConfig> eleList;
    std::vector<int> itemIdList;  // spawned in this order before any pick
    std::vector<int> showIdList;
    bool loop = false;  // itemIdList begins again and again, unless loopTimes says how often
    int loopTimes = 0;

    static SpawnConfig from(const Json& jsonDict);
    void Clone(const SpawnConfig& c, int pCol, int pRow);
    Json GetJsonDict() const;
};

// The settings of one item in one cell.
class ItemConfBase {
  public:
    virtual ~ItemConfBase() = default;

    int col = 0, row = 0;
    GameEnum::itemDataType dataType{};
    GameEnum::itemType itemType{};  // also tells which class reads the record
    KwVector2Int size;              // of items that each level sizes for itself

    void SetPos(int pCol, int pRow, KwVector2Int pSize) { col = pCol, row = pRow, size = pSize; }
    virtual void Clone(const ItemConfBase& source, int pCol, int pRow);  // of the same class
    void Set(const Json& jsonDict);
    Json GetJsonDict() const;

  protected:
    // Each field of the record's class by its key, as a whole number that may be changed.
    using NumberVisit = std::function<void(const char* key, int& number)>;
    virtual void eachNumber(const NumberVisit&) {}
    virtual bool allFieldsNeeded() const { return false; }
    [[noreturn]] static void refuse(const char* key, int number);
};

// The base of all records. Each lists its own fields once, with their keys; whole numbers, enumerations and
// bool work, a number also with the least that it may be:
//
//   struct EleMoleDynamicInfo : CellRecord<EleMoleDynamicInfo, GameEnum::itemType::MOLE> {
//       int inital = 1, inProbability = 50;
//       void eachField(auto&& field) { field("MOLE_I", inital), field("MOLE_INP", inProbability); }
//   };
template <class Record, GameEnum::itemType kind,
          GameEnum::itemDataType layer = GameEnum::itemDataType::middileJewel>
class CellRecord : public ItemConfBase {
  public:
    static constexpr bool needsAllFields = false;  // otherwise a field that isn't in the file keeps its value

    CellRecord() { dataType = layer, itemType = kind; }

    void Clone(const ItemConfBase& source, int pCol, int pRow) override {
        static_cast<Record&>(*this) = static_cast<const Record&>(source);
        col = pCol, row = pRow;
    }

  protected:
    void eachNumber(const ItemConfBase::NumberVisit& visit) override {
        static_cast<Record&>(*this).eachField([&](const char* key, auto& value, int least = INT_MIN) {
            using Field = std::remove_reference_t<decltype(value)>;
            int number = int(value);
            visit(key, number);
            if (number < least) refuse(key, number);
            if constexpr (std::is_same_v<Field, bool>)
                value = number == 1;
            else
                value = Field(number);
            if constexpr (std::is_enum_v<Field>)
                if (const std::string_view name = enumName(value); name.empty() || name == "COUNT")
                    refuse(key, number);
        });
    }
    bool allFieldsNeeded() const override { return Record::needsAllFields; }
};

struct ChainItemConf
    : CellRecord<ChainItemConf, GameEnum::itemType::CHAIN, GameEnum::itemDataType::topJewel> {
    int xSwip = 0;  // not 0: mirrored

    void eachField(auto&& field) { field("CHAIN_R", xSwip); }
};

struct Teleporterconf
    : CellRecord<Teleporterconf, GameEnum::itemType::TELEPORTER, GameEnum::itemDataType::trans> {
    static constexpr bool needsAllFields = true;
    int id = -1;                // entrance and exit with the same number belong together
    int outId = -1, inId = -1;  // the numbers of exit and entrance, in cells that are both
    bool show = true;

    void eachField(auto&& field) {
        field("TELID", id), field("TLEOID", outId), field("TLEIID", inId), field("TELSHOW", show);
    }
};

}  // namespace engine
