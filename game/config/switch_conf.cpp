#include "game/config/switch_conf.h"

#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "tables/Switch_generated.h"

namespace game {

using engine::tableText;
using engine::GameEnum::switchType;

void SwitchConfMan::Load(const engine::TableFile& file) {
    _switchDict = keyedRows(file.rows<SwitchListFlatBuf>([](const SwitchFlatBuf& row) {
        return SwitchInfo{switchType(row.ActivityID()),
                          tableText(row.Name()),
                          tableText(row.ConfFile()),
                          row.Switch(),
                          row.MinLev(),
                          row.MaxLev(),
                          row.TimeType(),
                          tableText(row.StartTime()),
                          tableText(row.EndTime()),
                          row.RegisterTime(),
                          row.Duration(),
                          tableText(row.ExName()),
                          tableText(row.ExStartTime()),
                          tableText(row.ExEndTime())};
    }),
                            &SwitchInfo::ActivityID);
    constexpr int weekdayGroups = 10;  // all events of this TimeType have the days of one of them
    const SwitchInfo* days = GetInfo(switchType::collectJewelMission);
    const std::string groups = days ? days->StartTime : "";
    for (auto row = _switchDict.begin(); row != _switchDict.end(); ++row)
        if (row->second.TimeType == weekdayGroups) row.value().StartTime = groups;
}

const SwitchInfo* SwitchConfMan::GetInfo(switchType t) const { return engine::findValue(_switchDict, t); }

std::vector<const SwitchInfo*> SwitchConfMan::GetFestivalInfo() const {
    std::vector<const SwitchInfo*> festivals;
    for (const auto& [type, info] : _switchDict)
        if (int(type) >= 100 && int(type) <= 199 && info.Switch == 1) festivals.push_back(&info);
    return festivals;
}

}  // namespace game
