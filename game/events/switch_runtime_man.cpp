#include "game/events/switch_runtime_man.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"

namespace game {

namespace {

constexpr int always = 0;  // of SwitchInfo::TimeType

const SwitchInfo* switchedOn(SwitchRuntimeMan::switchType t) {
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(t);
    return info && info->Switch ? info : nullptr;
}

int openedLevel() { return engine::VavaraZodadaData::Instance().openedLevel; }

}  // namespace

bool SwitchRuntimeMan::IsOpen(switchType t) const {
    const SwitchInfo* info = switchedOn(t);
    return info && info->TimeType == always && IsInLevel(t, openedLevel());
}

bool SwitchRuntimeMan::IsInLevel(switchType t, int level) const {
    const SwitchInfo* info = switchedOn(t);
    return info && level >= info->MinLev && (info->MaxLev == 0 || level <= info->MaxLev);
}

int SwitchRuntimeMan::GetOpenLevel(switchType t) const {
    const SwitchInfo* info = switchedOn(t);
    return info ? info->MinLev : -1;
}

bool SwitchRuntimeMan::DailyTaskCanOpen() const {
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(switchType::dailyTask);
    return !info || (info->Switch && openedLevel() >= info->MinLev);
}

}  // namespace game
