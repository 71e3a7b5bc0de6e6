#include "game/merge/merge_table.h"

#include "engine/core/engine_config.h"
#include "engine/core/table_file.h"
#include "platform/scene/world.h"
#include "tables/MergeItem_generated.h"

namespace game {

namespace {

MergeDragItemType kindOf(const flatbuffers::String* cell) {
    const std::string name = engine::tableText(cell);
    if (name.empty()) return {};
    const auto kind = engine::enumByName<MergeDragItemType>(name);
    if (!kind) throw engine::TableFile::Damaged("there is no " + name);
    return *kind;
}

MergeTable read() {
    MergeTable table;
    struct Named {
        MergeDragItemType kind;
        MergeTable::Row row;
    };
    const auto file = engine::TableFile::read("GameData/MergeItem.data");
    for (Named& item : file.rows<MergeItemListFlatBuf>([](const MergeItemFlatBuf& row) {
             return Named{kindOf(row.Item()),
                          {engine::tableText(row.Picture()),
                           engine::tableAwards(row, MergeItemFlatBuf::VT_AWARD1ID, 3), kindOf(row.Adds()),
                           kindOf(row.Extra()), row.Weight()}};
         }))
        table.rows[size_t(item.kind)] = std::move(item.row);
    const engine::EngineConfig& numbers = engine::Engine::instance().engineConfig;
    table.extraChance = numbers.get("mergeExtraChance");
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
