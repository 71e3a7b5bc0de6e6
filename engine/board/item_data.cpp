#include "engine/board/item_data.h"

#include "engine/board/level_json.h"
#include "engine/rules/game_define.h"

namespace engine {

namespace {

constexpr NumberRange weights{0, 10'000}, counts{-1, 99'999}, numbers{-1'000'000, 1'000'000};
constexpr NumberRange columns{0, GameDefine::maxColumns}, rows{0, GameDefine::maxRows};
constexpr NumberRange layers{0, int(GameEnum::CellLayer::COUNT) - 1};

}  // namespace

SpawnEleConfig SpawnEleConfig::from(const Json& jsonDict) {
    return {.prob = readInt(jsonDict, "P", weights),
            .itemID = readInt(jsonDict, "I"),
            .mapLimit = readInt(jsonDict, "M", counts),
            .gameLimit = readInt(jsonDict, "G", counts),
            .iceSellLevel = readInt(jsonDict, "S", 0, counts)};
}

Json SpawnEleConfig::toJson() const {
    return {{"P", prob}, {"I", itemID}, {"M", mapLimit}, {"G", gameLimit}, {"S", iceSellLevel}};
}

SpawnConfig SpawnConfig::from(const Json& jsonDict) {
    SpawnConfig config;
    config.column = readInt(jsonDict, "C");
    config.row = readInt(jsonDict, "R");
    config.show = readInt(jsonDict, "S") != 0;
    config.interval = readInt(jsonDict, "I", counts);
    config.loop = readInt(jsonDict, "L", 0) != 0;
    config.loopTimes = readInt(jsonDict, "LT", 0, counts);
    readEach(jsonDict, "E", [&](const Json& ele) { config.eleList.push_back(SpawnEleConfig::from(ele)); });
    if (jsonDict.contains("SL")) config.itemIdList = readInts(jsonDict, "SL");
    if (jsonDict.contains("SIL")) config.showIdList = readInts(jsonDict, "SIL");
    return config;
}

void SpawnConfig::copyForCell(const SpawnConfig& c, int column, int row) {
    *this = c;
    this->column = column, this->row = row;
}

Json SpawnConfig::toJson() const {
    Json eles = Json::array();
    for (const SpawnEleConfig& ele : eleList)
        if (ele.itemID != -1) eles.push_back(ele.toJson());
    return {{"C", column},     {"R", row},  {"S", show},        {"I", interval},    {"L", loop},
            {"LT", loopTimes}, {"E", eles}, {"SL", itemIdList}, {"SIL", showIdList}};
}

void ItemRecord::copyForCell(const ItemRecord& source, int column, int row) {
    *this = source;
    this->column = column, this->row = row;
}

void ItemRecord::read(const Json& jsonDict) {
    column = readInt(jsonDict, "C");
    row = readInt(jsonDict, "R");
    size = {readInt(jsonDict, "W", columns), readInt(jsonDict, "H", rows)};
    dataType = GameEnum::CellLayer(readInt(jsonDict, "DT", layers));
    itemType = GameEnum::ItemType(readInt(jsonDict, "IT"));
    eachNumber([&](const char* key, int& number) {
        if (allFieldsNeeded() || jsonDict.contains(key)) number = readInt(jsonDict, key, numbers);
    });
}

Json ItemRecord::toJson() const {
    Json jsonDict = {{"C", column},         {"R", row},           {"W", size.x}, {"H", size.y},
                     {"DT", int(dataType)}, {"IT", int(itemType)}};
    // Nothing is changed.
    const_cast<ItemRecord*>(this)->eachNumber([&](const char* key, int& number) { jsonDict[key] = number; });
    return jsonDict;
}

void ItemRecord::refuse(const char* key, int number) {
    throw LevelFileError(platform::concat(key, ": ", number, " means nothing"));
}

}  // namespace engine
