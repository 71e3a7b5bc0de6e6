#include "game/config/daily_task_conf.h"

#include <algorithm>

#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/keyed_rows.h"
#include "game/config/localization.h"
#include "game/hooks.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/DailyTask_generated.h"

namespace game {

using namespace platform;
using engine::VavaraZodadaData;

namespace {

const ContentCheck goals([](std::span<const WrittenField>) {
    constexpr std::string_view file = "tables/game/DailyTask.tsv", data = "GameData/DailyTask.data";
    if (!Files::shared().hasApplicationFile(data)) return;  // content without a game
    DailyTaskConfMan table;
    table.Load(engine::TableFile::read(data));
    for (int id = 1; const DailyTaskConf* task = table.GetTaskInfo(id); ++id) {
        if (task->id != id) contentFault(file, 0, concat("task ", task->id, " stands at place ", id));
        for (const DailyTaskConf::Tier& tier : task->tiers)
            if (tier.weight > 0 && (tier.goal < 1 || tier.awards.empty()))
                contentFault(file, 0, concat("task ", id, " has no goal or gives nothing"));
    }
});

bool IsTaskVisible(int id) {
    if (id == VavaraZodadaData::towerLevelBegun || id == VavaraZodadaData::towerLevelBegun - 1)
        return Hooks::isEventOpen(engine::GameEnum::switchType::tower);
    return id != VavaraZodadaData::videoWatched || Localization::language() != "Russia";
}

}  // namespace

void DailyTaskConfMan::Load(const engine::TableFile& file) {
    using Row = DailyTaskFlatBuf;
    _dict = file.rows<DailyTaskListFlatBuf>([](const Row& row) {
        return DailyTaskConf{
            row.ID(),
            {{{row.ACount(), row.ACountRat(), engine::tableAwards(row, Row::VT_AAWARD1ID, 3)},
              {row.BCount(), row.BCountRat(), engine::tableAwards(row, Row::VT_BAWARD1ID, 3)},
              {row.CCount(), row.CCountRat(), engine::tableAwards(row, Row::VT_CAWARD1ID, 3)}}}};
    });
}

const DailyTaskConf* DailyTaskConfMan::GetTaskInfo(int id) const { return rowAt(_dict, id - 1); }

const DailyTaskConf* DailyTaskConfMan::GetRandomValues(int tier, std::span<const int> held) const {
    std::vector<const DailyTaskConf*> possible;
    int total = 0;
    for (const DailyTaskConf& task : _dict) {
        if (std::ranges::find(held, task.id) != held.end() || !IsTaskVisible(task.id)) continue;
        if (const int weight = task.tiers[size_t(tier)].weight; weight > 0) {
            possible.push_back(&task);
            total += weight;
        }
    }
    if (total == 0) return nullptr;
    int drawn = Random::shared().range(0, total);
    for (const DailyTaskConf* task : possible)
        if ((drawn -= task->tiers[size_t(tier)].weight) < 0) return task;
    return nullptr;
}

}  // namespace game
