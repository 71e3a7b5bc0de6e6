// Level files: reading, writing, and what is derived from the cells after reading.
#include <algorithm>

#include "engine/board/item_configs.h"
#include "engine/board/level_config.h"
#include "engine/board/level_json.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace engine {

using GameEnum::itemType;
using enum GameEnum::itemDataType;

namespace {

constexpr int colorCount = int(GameEnum::jewelColor::COUNT);
constexpr NumberRange scores{0, 10'000'000}, moves{-1, GameDefine::MOST_MOVES}, locks{0, 2},
    amounts{0, 99'999}, targets{-1, 99'999'999};
constexpr NumberRange colorWeights{0, 10'000};
constexpr double widestShift = 100;  // of the camera, in cells

std::string numbered(const char* key, int number) { return key + std::to_string(number); }

}  // namespace

// --- base settings ---

void N_LevBaseConfig::InitJewelDropDict() {
    jewelCanBeDrop.clear();
    ProbabilityOfJewelDrop.clear();
    for (int i = 0; i < colorCount; ++i) {
        const auto color = GameEnum::jewelColor(i);
        jewelCanBeDrop[color] = color != GameEnum::jewelColor::orange;
        ProbabilityOfJewelDrop[color] = jewelCanBeDrop[color] ? 20 : 0;
    }
}

N_LevBaseConfig::N_LevBaseConfig(const Json& jsonDict) : N_LevBaseConfig() {
    score2Star = readInt(jsonDict, "1", 0, scores);
    score3Star = readInt(jsonDict, "2", 0, scores);
    easyMoves = readInt(jsonDict, "3", 0, moves);
    normalMoves = readInt(jsonDict, "3_1", 0, moves);
    hardMoves = readInt(jsonDict, "3_2", 0, moves);
    jewelTypes = readInt(jsonDict, "4", 0);
    if (jsonDict.contains("4_2")) {
        const Json& text = jsonDict["4_2"];
        const auto weights =
            platform::split(text.is_string() ? text.get_ref<const std::string&>() : std::string_view(), '|');
        for (int i = 0; i < colorCount; ++i) {
            const auto weight =
                size_t(i) < weights.size() ? platform::parseInt(weights[size_t(i)]) : std::nullopt;
            if (!weight) throw LevelFileError("4_2: " + text.dump() + " isn't the weights of six colours");
            const int known = colorWeights.check(*weight, "4_2");
            ProbabilityOfJewelDrop[GameEnum::jewelColor(i)] = known;
            jewelCanBeDrop[GameEnum::jewelColor(i)] = known > 0;
        }
        // With fewer, matches would follow on matches for ever.
        if (std::ranges::count_if(jewelCanBeDrop, [](const auto& color) { return color.second; }) < 3)
            throw LevelFileError("4_2: fewer than three colours come down");
    }
    preSpawnLevel = readInt(jsonDict, "5", 0) == 1;
    if (jsonDict.contains("6")) {
        const Json& shift = jsonDict["6"];
        if (!shift.is_number()) throw LevelFileError("6: " + shift.dump() + " is no number");
        if (std::abs(shift.get<double>()) > widestShift)
            throw LevelFileError("6: " + shift.dump() + " is too far");
        fixColums = shift.get<float>();
    }
    bananaCount = readInt(jsonDict, "7", 0, amounts);
    bananaHaveMax = readInt(jsonDict, "8", 0, amounts);
    timeBoomPhase = readInt(jsonDict, "9", 0, amounts);
    lilipadDropInterval = readInt(jsonDict, "10", 0, amounts);
    lilipadDropLevel = readInt(jsonDict, "11", 0, amounts);
    timeLimit = readInt(jsonDict, "13", 0, amounts);
    switchLock = readInt(jsonDict, "14", 0, locks);
}

std::string N_LevBaseConfig::ProbabilityOfJewelToString() const {
    std::string text;
    for (int i = 0; i < colorCount; ++i) {
        if (i) text += '|';
        text += std::to_string(ProbabilityOfJewelDrop.at(GameEnum::jewelColor(i)));
    }
    return text;
}

Json N_TargetConfig::GetJsonDict() const { return {{"TT", targetId}, {"TV", targetValue}}; }

Json N_LevBaseConfig::GetJsonDict() const {
    Json file{{"1", score2Star},
              {"2", score3Star},
              {"3", easyMoves},
              {"3_1", normalMoves},
              {"3_2", hardMoves},
              {"4", jewelTypes},
              {"4_2", ProbabilityOfJewelToString()},
              {"5", int(preSpawnLevel)},
              {"6", fixColums},
              {"7", bananaCount},
              {"8", bananaHaveMax},
              {"9", timeBoomPhase},
              {"10", lilipadDropInterval},
              {"11", lilipadDropLevel},
              {"12", difficultyLevelGrade},
              {"13", timeLimit}};
    if (switchLock) file["14"] = switchLock;
    return file;
}

// --- screens ---

MulDisplayInfo::MulDisplayInfo(std::string_view s) {
    const auto parts = platform::split(s, ',');
    if (parts.size() != 3) return;
    const auto first = platform::parseInt(parts[0]), last = platform::parseInt(parts[1]),
               kind = platform::parseInt(parts[2]);
    if (first && last && kind) bottom = int(*first), top = int(*last), type = GameEnum::mulDisplayType(*kind);
}

std::string MulDisplayInfo::ToString() const { return platform::format("{0},{1},{2}", bottom, top, type); }

// --- reading ---

N_LevelConfig::N_LevelConfig(std::string_view jsonStr) {
    Json file;
    try {
        file = platform::readJson(jsonStr);
    } catch (const platform::JsonError& error) {
        throw LevelFileError(error.what());
    }
    id = readInt(file, "Id");
    col = readInt(file, "Col");
    row = readInt(file, "Row");
    if (col < 1 || col > GameDefine::CACHE_COL || row < 1 || row > GameDefine::CACHE_ROW)
        throw LevelFileError(platform::concat("a board has up to ", GameDefine::CACHE_COL, " columns and ",
                                              GameDefine::CACHE_ROW, " rows, not ", col, " and ", row));
    try {
        baseConfig = N_LevBaseConfig(memberOf(file, "Base"));
    } catch (const LevelFileError& error) {
        throw LevelFileError(platform::concat("Base: ", error.what()));
    }
    version = readInt(file, "Version", 0);
    if (file.contains("ExValue")) {
        auto values = ExValueUtil::ListToDict(readInts(file, "ExValue"), version);
        if (!values) throw LevelFileError("ExValue: two values for one item");
        exValueDict = std::move(*values);
    }

    const Spawns spawns = readSpawns(file);
    const Records records = readRecords(file);
    for (int layer = 0; layer < layerCount; ++layer) readLayer(file, layer, spawns, records);
    readJumpLines(file);
    readEach(file, "Target", [&](const Json& element) {
        targetList.push_back(
            {.targetId = readInt(element, "TT", targets), .targetValue = readInt(element, "TV", amounts)});
    });
    if (targetList.size() > GameDefine::TARGET_COUNT)
        throw LevelFileError(platform::concat("Target: a level has up to ", GameDefine::TARGET_COUNT,
                                              " targets, not ", targetList.size()));
    CheckTarget();
    CreateLinkDic();
    readScreens(file);
    InitVisibleBox();
}

void N_LevelConfig::checkCell(int pCol, int pRow) const {
    if (!inside(pCol, pRow))
        throw LevelFileError(platform::concat("the cell ", pCol, ",", pRow, " lies outside the board"));
}

// The first spawner of a cell counts.
N_LevelConfig::Spawns N_LevelConfig::readSpawns(const Json& file) const {
    Spawns spawns;
    if (!file.contains("SpawnList")) return spawns;
    readEach(file, "SpawnList", [&](const Json& element) {
        SpawnConfig spawn = SpawnConfig::from(element);
        checkCell(spawn.col, spawn.row);
        spawns.emplace(Utils::Coordinate2Int(spawn.col, spawn.row), std::move(spawn));
    });
    return spawns;
}

N_LevelConfig::Records N_LevelConfig::readRecords(const Json& file) const {
    Records records;
    if (!file.contains("DynamicList")) return records;
    readEach(file, "DynamicList", [&](const Json& element) {
        const auto kind = itemType(readInt(element, "IT"));
        const auto record = KwMapDataDelegate::Instance().CreateItemConfBaseHander(kind);
        if (!record) {
            const std::string_view name = enumName(kind);
            logError("level ", id, ",CreateItemConfBaseHander Error:",
                     name.empty() ? std::to_string(int(kind)) : std::string(name));
            return;
        }
        record->Set(element);
        checkCell(record->col, record->row);
        records.emplace(Utils::MakeId(int(record->dataType), record->col, record->row), record);
    });
    return records;
}

void N_LevelConfig::readLayer(const Json& file, int layer, const Spawns& spawns, const Records& records) {
    Cells& cells = itemConfigDict[size_t(layer)];
    cells.assign(size_t(col * row), nullptr);
    const std::string key = numbered("idList", layer);
    if (!file.contains(key) || file[key] == "AllNull") return;

    const N_ItemConfigs& items = N_ItemConfigs::Instance();
    size_t index = 0;
    readEach(file, key.c_str(), [&](const Json& element) {
        const int itemId = intOf(element);
        if (index == cells.size()) return;
        ItemConfig& cell = cells[index];
        const int cellKey = Utils::Coordinate2Int(int(index) / row, int(index) % row);
        ++index;
        if (itemId == -1) return;
        cell = items.GetANewItemConfig(itemId);
        if (!cell) throw LevelFileError(platform::concat("there is no item ", itemId));
        if (cell->dataType == drop && cell->itemType == itemType::SPAWN)
            if (const auto spawn = spawns.find(cellKey); spawn != spawns.end())
                cell->spawnConfig = spawn->second;
        if (!cell->haveDynamicData) return;
        const auto record = records.find(int(cell->dataType) * 10000 + cellKey);
        if (record == records.end()) return;
        if (record->second->itemType != cell->itemType)
            throw LevelFileError(
                platform::concat("the settings of item ", itemId, " are those of another kind"));
        cell->dynamicValue = record->second;
    });
}

void N_LevelConfig::readJumpLines(const Json& file) {
    for (int number = 1; number <= GameDefine::JUMPLINE_COUNT; ++number) {
        const std::string key = numbered("JL", number);
        if (!file.contains(key)) continue;
        std::vector<int> line = readInts(file, key.c_str());
        for (const int cellKey : line) {
            const KwVector2Int cell = Utils::Int2Coordinate(cellKey);
            try {
                checkCell(cell.x, cell.y);
            } catch (const LevelFileError& error) {
                throw LevelFileError(key + ": " + error.what());
            }
            itemConfigDict[size_t(jumperline)][indexOf(cell.x, cell.y)] =
                N_ItemConfigs::Instance().GetANewItemConfig(GameDefine::GetJumpItemId());
        }
        jumpLineDict[number] = std::move(line);
    }
}

void N_LevelConfig::readScreens(const Json& file) {
    if (!file.contains("MDI") || row < 10) return;
    readEach(file, "MDI", [&](const Json& element) {
        const MulDisplayInfo screen(element.is_string() ? element.get_ref<const std::string&>()
                                                        : std::string_view());
        if (screen.bottom < 0 || screen.top < screen.bottom || screen.top >= row)
            throw LevelFileError(element.dump() + " are no rows of the board");
        mulDisplayInfo.push_back(screen);
    });
}

void N_LevelConfig::CreateLinkDic() {
    _linkGirdsDict.clear();
    for (const Cells& cells : itemConfigDict)
        for (size_t index = 0; index < cells.size(); ++index) {
            const ItemConfig& item = cells[index];
            if (!item ||
                (item->GetSize() == KwVector2Int{1, 1} && item->itemType != itemType::GLUTTONOUS_SNAK))
                continue;
            const auto footprint = item->GetNeedsGirds();
            if (footprint.size() == 1) continue;
            std::vector<int> keys;
            for (const auto& cell : footprint)
                keys.push_back(Utils::MakeId(int(item->dataType), int(index) / row + cell.column,
                                             int(index) % row + cell.row));
            const auto shared = std::make_shared<const std::vector<int>>(std::move(keys));
            for (const int key : *shared) _linkGirdsDict[key] = shared;
        }
}

void N_LevelConfig::InitVisibleBox() {
    std::vector<KwVector2Int> cells;
    for (int c = 0; c < col; ++c)
        for (int r = 0; r < row; ++r)
            if (IsVisible(c, r)) cells.push_back({c, r});
    const DataProcess::CellBox box = DataProcess::GetRect(cells);
    visibleBox = cells.empty()
                     ? KwRect(0, 0, float(col), float(row))
                     : KwRect(float(box.x), float(box.y), float(box.width + 1), float(box.height + 1));
}

// --- writing ---

std::string N_LevelConfig::GetJsonStr() const {
    Json file = {{"Id", id},
                 {"Col", col},
                 {"Row", row},
                 {"Version", GameDefine::CONFIG_FORMAT_VERSION},
                 {"Base", baseConfig.GetJsonDict()}};
    if (!exValueDict.empty()) file["ExValue"] = ExValueUtil::DictToList(exValueDict);
    file["Target"] = Json::array();
    for (const N_TargetConfig& target : targetList) file["Target"].push_back(target.GetJsonDict());
    for (int number = 1; number <= GameDefine::JUMPLINE_COUNT; ++number)
        if (const auto* line = findValue(jumpLineDict, number)) file[numbered("JL", number)] = *line;

    Json spawns = Json::array(), records = Json::array();
    for (int layer = 0; layer < layerCount; ++layer) {
        if (layer == int(jumperline)) continue;  // made from the lines
        const Cells& cells = itemConfigDict[size_t(layer)];
        std::vector<int> ids;
        for (size_t index = 0; index < cells.size(); ++index) {
            const ItemConfig& item = cells[index];
            ids.push_back(item ? item->id : -1);
            if (!item) continue;
            if (item->itemType == itemType::SPAWN) {
                SpawnConfig spawn = item->spawnConfig;
                spawn.col = int(index) / row, spawn.row = int(index) % row;
                spawns.push_back(spawn.GetJsonDict());
            }
            if (item->dynamicValue) records.push_back(item->dynamicValue->GetJsonDict());
        }
        const bool empty = std::ranges::all_of(ids, [](int itemId) { return itemId == -1; });
        file[numbered("idList", layer)] = empty ? Json("AllNull") : Json(ids);
    }
    file["SpawnList"] = std::move(spawns);
    if (!records.empty()) file["DynamicList"] = std::move(records);
    if (!mulDisplayInfo.empty()) {
        file["MDI"] = Json::array();
        for (const MulDisplayInfo& screen : mulDisplayInfo) file["MDI"].push_back(screen.ToString());
    }
    return file.dump();
}

std::shared_ptr<N_LevelConfig> N_LevelConfig::DeepClone(int& hashCode) const {
    auto copy = std::make_shared<N_LevelConfig>(*this);
    std::unordered_map<const N_ItemConfig*, ItemConfig> copies;  // cells may share an item
    for (Cells& cells : copy->itemConfigDict)
        for (size_t index = 0; index < cells.size(); ++index) {
            if (!cells[index]) continue;
            const N_ItemConfig& item = *cells[index];
            ItemConfig& itemCopy = copies[&item];
            if (!itemCopy) {
                itemCopy = N_ItemConfig::make(item.itemType);
                const ItemConfBase* record = item.dynamicValue.get();
                itemCopy->Clone(item, record ? record->col : int(index) / row,
                                record ? record->row : int(index) % row);
            }
            cells[index] = itemCopy;
        }

    // The order in which values were set is no content.
    N_LevelConfig sorted = *copy;
    std::vector<std::pair<int, int>> values(exValueDict.begin(), exValueDict.end());
    std::ranges::sort(values);
    sorted.exValueDict = ExValueUtil::ExValueDict(values.begin(), values.end());
    hashCode = int(std::hash<std::string>{}(sorted.GetJsonStr()));
    return copy;
}

bool N_LevelConfig::SaveToFile(std::string_view res, std::string_view folder) const {
    const std::string path = platform::format("{0}/{1}.json", folder, res);
    for (const auto& [key, value] : exValueDict)
        if (value > ExValueUtil::maxValue) {
            logError(path, " isn't written: the value ", value, " of an item is above ",
                     ExValueUtil::maxValue);
            return false;
        }
    return platform::replaceFile(path, GetJsonStr());
}

}  // namespace engine
