#include "game/config/map_award_conf.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/hooks.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/settings.h"
#include "tables/ConstructAward_generated.h"
#include "tables/MoonWard_generated.h"
#include "tables/OldPlayerReturns_generated.h"
#include "tables/StaraWard_generated.h"

namespace game {

using engine::tableAwards;

void StarAwardConfMan::Load(const engine::TableFile& file) {
    _dict = file.rows<StaraWardListFlatBuf>([id = 0](const StaraWardFlatBuf& row) mutable {
        return StarAwardInfo{id++, row.StartCount(), tableAwards(row, StaraWardFlatBuf::VT_AWARD1ID, 3)};
    });
}

const StarAwardInfo* StarAwardConfMan::GetInfo(int index) const { return rowAt(_dict, index); }

int StarAwardConfMan::GetCurrentIndex(int num) const {
    const auto next = std::ranges::find_if(
        _dict, [&](const StarAwardInfo& chest) { return num < int64_t(chest.starCount); });
    return next == _dict.end() ? int(_dict.size()) - 1 : next->id;
}

int StarAwardConfMan::GetCanGetAwardCount(int haveNum, uint32_t getStarNum) const {
    return int(std::ranges::count_if(_dict, [&](const StarAwardInfo& chest) {
        return chest.starCount >= getStarNum && haveNum >= int64_t(chest.starCount);
    }));
}

void MoonAwardConfMan::Load(const engine::TableFile& file) {
    _dict = file.rows<MoonWardListFlatBuf>([](const MoonWardFlatBuf& row) {
        return MoonAwardInfo{row.ID(), row.Count(), tableAwards(row, MoonWardFlatBuf::VT_AWARD1ID, 3)};
    });
}

const MoonAwardInfo* MoonAwardConfMan::GetInfo(int index) const { return rowAt(_dict, index); }

std::vector<MoonAwardInfo> MoonAwardConfMan::GetReachedMoonAwardList(int moonCount) const {
    std::vector<MoonAwardInfo> reached;
    if (moonCount < 1) return reached;
    std::ranges::copy_if(_dict, std::back_inserter(reached),
                         [&](const MoonAwardInfo& info) { return info.moonCount <= moonCount; });
    return reached;
}

std::vector<int> MoonAwardConfMan::GetReachedIdList(int moonCount) const {
    std::vector<int> ids;
    for (const MoonAwardInfo& info : GetReachedMoonAwardList(moonCount)) ids.push_back(info.id);
    return ids;
}

int MoonAwardConfMan::GetJustReachedId(int moonCount) const {
    const auto found = std::ranges::find(_dict, moonCount, &MoonAwardInfo::moonCount);
    return moonCount < 1 || found == _dict.end() ? -1 : found->id;
}

void ConstructAwardConfMan::Load(const engine::TableFile& file) {
    _dict = keyedRows(file.rows<ConstructAwardListFlatBuf>([](const ConstructAwardFlatBuf& row) {
        ConstructAwardConf conf{row.MapId(), {}};
        for (int building = 0; building < 5; ++building)
            conf.awardInfo.push_back(engine::tableAward(row, ConstructAwardFlatBuf::VT_AWARD1ID, building));
        return conf;
    }),
                      &ConstructAwardConf::MapId);
}

const std::vector<engine::GameItemConf>* ConstructAwardConfMan::GetInfo(int index) const {
    const ConstructAwardConf* conf = engine::findValue(_dict, index);
    return conf ? &conf->awardInfo : nullptr;
}

void ConstructAwardConfMan::SaveGetConAward() const {
    if (tryGetConAwardLevelId < 1) return;  // the award was announced before a restart and is still open
    platform::Settings& settings = platform::Settings::shared();
    settings.setInt(platform::format("{0}_ConstructAwardIsGet", tryGetConAwardLevelId), 1);
    Hooks::progressChanged("conAwardInfo");
    platform::logInfo("GetAwardLevel ", tryGetConAwardLevelId);
    engine::EventSystem::Instance().PushEvent("EVENT_UPDATE_AWARD_BTN", tryGetConAwardLevelId);
}

void OldPlayerReturnsConfMan::Load(const engine::TableFile& file) {
    oldPlayerReturnsConfList = file.rows<OldPlayerReturnsListFlatBuf>([](const OldPlayerReturnsFlatBuf& row) {
        return OldPlayerReturnsConf{tableAwards(row, OldPlayerReturnsFlatBuf::VT_AWARD1ID, 9)};
    });
}

}  // namespace game
