#include "game/config/daily_task_table.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/config/localization.h"
#include "game/hooks.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/DailyTask_generated.h"

namespace game {

namespace {

const ContentCheck goals([](std::span<const WrittenField>) {
    constexpr std::string_view file = "tables/game/DailyTask.tsv", data = "GameData/DailyTask.data";
    if (!Files::shared().hasApplicationFile(data)) return;  // content without a game
    DailyTaskTable table;
    table.load(engine::TableFile::read(data));
    for (int id = 1; const DailyTaskInfo* task = table.taskInfo(id); ++id) {
        if (task->id != id) contentFault(file, 0, concat("task ", task->id, " stands at place ", id));
        for (const DailyTaskInfo::Tier& tier : task->tiers)
            if (tier.weight > 0 && (tier.goal < 1 || tier.awards.empty()))
                contentFault(file, 0, concat("task ", id, " has no goal or gives nothing"));
    }
});

bool isTaskVisible(int id) {
    if (id == int(Deed::towerLevelBegun) || id == int(Deed::towerLevelBegun) - 1)
        return Hooks::isEventOpen(engine::GameEnum::Feature::tower);
    return id != int(Deed::videoWatched) || Localization::language() != "Russia";
}

}  // namespace

void DailyTaskTable::load(const engine::TableFile& file) {
    using Row = DailyTaskFlatBuf;
    rows_ = file.rows<DailyTaskListFlatBuf>([](const Row& row) {
        return DailyTaskInfo{
            row.ID(),
            {{{row.ACount(), row.ACountRat(), engine::tableAwards(row, Row::VT_AAWARD1ID, 3)},
              {row.BCount(), row.BCountRat(), engine::tableAwards(row, Row::VT_BAWARD1ID, 3)},
              {row.CCount(), row.CCountRat(), engine::tableAwards(row, Row::VT_CAWARD1ID, 3)}}}};
    });
}

const DailyTaskInfo* DailyTaskTable::taskInfo(int id) const { return rowAt(rows_, id - 1); }

const DailyTaskInfo* DailyTaskTable::drawTask(int tier, std::span<const int> others) const {
    std::vector<const DailyTaskInfo*> possible;
    int total = 0;
    for (const DailyTaskInfo& task : rows_) {
        if (std::ranges::find(others, task.id) != others.end() || !isTaskVisible(task.id)) continue;
        if (const int weight = task.tiers[size_t(tier)].weight; weight > 0) {
            possible.push_back(&task);
            total += weight;
        }
    }
    if (total == 0) return nullptr;
    int drawn = Random::shared().range(0, total);
    for (const DailyTaskInfo* task : possible)
        if ((drawn -= task->tiers[size_t(tier)].weight) < 0) return task;
    return nullptr;
}

}  // namespace game
