#include "game/merge/merge_table.h"

#include "engine/core/engine_config.h"
#include "engine/core/table_file.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"
#include "tables/MergeItem_generated.h"

namespace game {

namespace {

MergeDragItemType kindOf(std::string_view name) {
    if (name.empty()) return {};
    const auto kind = engine::enumByName<MergeDragItemType>(name);
    if (!kind) throw engine::TableFile::Damaged("there is no " + std::string(name));
    return *kind;
}

// "Gold1 2, Star1"
std::vector<MergeTable::Added> addedOf(const std::string& cell) {
    constexpr size_t mostKinds = 3;
    constexpr int mostOfOne = 9;
    std::vector<MergeTable::Added> adds;
    if (cell.empty()) return adds;
    for (std::string_view entry : platform::split(cell, ',')) {
        const auto words = platform::split(platform::trim(entry), ' ');
        const int64_t count = words.size() > 1 ? platform::parseInt(words[1]).value_or(0) : 1;
        if (words.size() > 2 || count < 1 || count > mostOfOne || adds.size() == mostKinds)
            throw engine::TableFile::Damaged("it adds three kinds at most, as in \"Gold1 2, Star1\": " + cell);
        adds.push_back({kindOf(words[0]), int(count)});
    }
    return adds;
}

MergeTable read() {
    MergeTable table;
    struct Named {
        MergeDragItemType kind;
        MergeTable::Row row;
    };
    const auto file = engine::TableFile::read("GameData/MergeItem.data");
    for (Named& item : file.rows<MergeItemListFlatBuf>([](const MergeItemFlatBuf& row) {
             return Named{kindOf(engine::tableText(row.Item())),
                          {engine::tableText(row.Picture()),
                           engine::tableAwards(row, MergeItemFlatBuf::VT_AWARD1ID, 3),
                           addedOf(engine::tableText(row.Adds())), kindOf(engine::tableText(row.Extra())),
                           row.Weight(), row.ExtraChance(), row.ExtraChanceHigh()}};
         }))
        table.rows[size_t(item.kind)] = std::move(item.row);
    const engine::EngineConfig& numbers = engine::Engine::instance().engineConfig;
    table.extraHighFrom = numbers.getInt("mergeExtraHighFrom");
    table.firstFromGrade4 = numbers.get("mergeFirstFromGrade4");
    table.firstFromGrade7 = numbers.get("mergeFirstFromGrade7");
    table.bubblePrice = numbers.getInt("mergeBubblePrice");
    table.bubblePays = numbers.getInt("mergeBubblePays");
    return table;
}

}  // namespace

const MergeTable& MergeTable::shared() {
    static const MergeTable table = read();
    return table;
}

}  // namespace game
