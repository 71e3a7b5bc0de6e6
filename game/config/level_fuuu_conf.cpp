#include "game/config/level_fuuu_conf.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "platform/storage/settings.h"
#include "tables/LevelFuuu_generated.h"

namespace game {

void LevelFuuuConfMan::Load(const engine::TableFile& file) {
    auto behind = [](int percent) { return float(-percent) / 100.0f; };
    auto ahead = [](int percent) { return float(percent) / 100.0f; };
    _fuuuConfs = file.rows<LevelFuuuListFlatBuf>([&](const LevelFuuuFlatBuf& row) {
        return FuuuConf{row.PayAmount(),
                        row.StartLevId(),
                        row.EndLevId(),
                        row.MinTargetNum(),
                        row.DefaultCompensate(),
                        behind(row.Compensate()),
                        behind(row.SuperCompensate()),
                        row.CompensateIntervalMin(),
                        row.CompensateIntervalMax(),
                        ahead(row.Restrict()),
                        ahead(row.SuperRestrict()),
                        row.IntervalMin(),
                        row.IntervalMax()};
    });
    std::ranges::stable_sort(_fuuuConfs, std::greater(), &FuuuConf::payAmount);
}

const LevelFuuuConfMan::FuuuConf* LevelFuuuConfMan::GetFuuuConf(int level) const {
    const float spent = platform::Settings::shared().getFloat("s6_pay_amount");
    auto first = [&](auto matches) {
        const auto found = std::ranges::find_if(
            _fuuuConfs, [&](const FuuuConf& conf) { return spent >= conf.payAmount && matches(conf); });
        return found == _fuuuConfs.end() ? nullptr : &*found;
    };
    auto exactly = [&](int id) {
        return first([=](const FuuuConf& conf) { return conf.startLevel == id && conf.endLevel == id; });
    };
    if (level >= 50 && level % 10 == 0) {
        if (const FuuuConf* own = exactly(level)) return own;
        if (const FuuuConf* everyTenth = exactly(-10)) return everyTenth;
    }
    return first([=](const FuuuConf& conf) { return conf.startLevel <= level && level <= conf.endLevel; });
}

}  // namespace game
