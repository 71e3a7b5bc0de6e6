#include "game/config/level_conf.h"

#include "engine/core/table_file.h"
#include "game/online/fire_base_ab_version.h"
#include "tables/LevelAB_generated.h"
#include "tables/LevelProtection_generated.h"

namespace game {

void LevelABConfMan::Load(const engine::TableFile& file) {
    _dict.clear();
    for (const auto& level : file.rows<LevelABListFlatBuf>(
             [](const LevelABFlatBuf& row) { return std::pair(int(row.LevelId()), row.NeedAB() == 1); }))
        _dict.insert(level);
}

bool LevelABConfMan::GetInfo(int index) const {
    const auto found = _dict.find(index);
    return found != _dict.end() && found->second;
}

bool LevelABConfMan::IsABTestLevel(int index) const {
    return GetInfo(index) && FireBaseABVersion::GetABValue(FireBaseABVersion::LEVEL) == 1;
}

void LevelProtectionConfMan::Load(const engine::TableFile& file) {
    struct Range {
        int first, last;
        engine::DropDecayInfo info;
    };
    const auto ranges = file.rows<LevelProtectionListFlatBuf>([](const LevelProtectionFlatBuf& row) {
        return Range{
            row.StartLevId(), row.EndLevId(), {row.FailCount(), row.Value(), row.MaxPerDay(), row.Step()}};
    });
    _infos.clear();
    _dict.clear();
    for (const Range& range : ranges) {
        // A row of one level replaces what a longer one before it says; among longer ones the first holds.
        if (range.last <= range.first) _dict[range.first] = _infos.size();
        for (int level = range.first; level <= range.last; ++level) _dict.emplace(level, _infos.size());
        _infos.push_back(range.info);
    }
}

const engine::DropDecayInfo* LevelProtectionConfMan::GetInfo(int index) const {
    const auto found = _dict.find(index);
    return found == _dict.end() ? nullptr : &_infos[found->second];
}

}  // namespace game
