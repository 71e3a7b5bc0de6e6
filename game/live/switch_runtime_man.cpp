#include "game/live/switch_runtime_man.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/hooks.h"
#include "game/live/event_times.h"
#include "game/live/live_event.h"
#include "game/online/fire_base_ab_version.h"

namespace game {

namespace {

const Hooks::Fill open(Hooks::isEventOpen, [](engine::GameEnum::switchType event) {
    return SwitchRuntimeMan::Instance().IsOpen(event);
});
const Hooks::Fill shown(Hooks::isEventShown, [](engine::GameEnum::switchType event) {
    return SwitchRuntimeMan::Instance().NeedShow(event);
});

using switchType = SwitchRuntimeMan::switchType;

const SwitchInfo* switchedOn(switchType t) {
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(t);
    return info && info->Switch ? info : nullptr;
}

int openedLevel() { return engine::VavaraZodadaData::Instance().openedLevel; }
platform::DateTime now() { return platform::Clock::shared().local(); }

// What a live event's record answers; `otherwise` where it doesn't say, or where there is none.
template <class Answer>
Answer ask(switchType t, Answer (*LiveEvent::Record::*question)(), Answer otherwise) {
    const LiveEvent* event = LiveEvent::find(t);
    return event && event->record.*question ? (event->record.*question)() : otherwise;
}

// Of those that have a clock of their own, as the game's server.
std::optional<int> ownTimeLeft(switchType t) {
    const int left = ask(t, &LiveEvent::Record::timeLeft, EventPeriod::asInTable);
    return left == EventPeriod::asInTable ? std::nullopt : std::optional(left);
}

bool isComplete(switchType t) { return ask(t, &LiveEvent::Record::complete, false); }
int waiting(switchType t) { return ask(t, &LiveEvent::Record::waiting, 0); }

}  // namespace

bool SwitchRuntimeMan::admits(switchType t) const {
    if (const auto trial = trials.find(t); trial != trials.end()) return !trial->second.ended;
    return IsInLevel(t, openedLevel()) && ask(t, &LiveEvent::Record::allowed, true);
}

bool SwitchRuntimeMan::isInTime(switchType t) const {
    if (GetActivityCloseTime(t) == EventPeriod::over) return false;
    const SwitchInfo* info = switchedOn(t);
    return trials.contains(t) || (info && EventPeriod::isInTime(*info, EventTimes::read(t), now()));
}

bool SwitchRuntimeMan::IsOpen(switchType t) const { return admits(t) && isInTime(t) && !isComplete(t); }

bool SwitchRuntimeMan::NeedShow(switchType t) const {
    return admits(t) && (isInTime(t) || waiting(t) > 0 || ask(t, &LiveEvent::Record::goesOn, false)) &&
           !isComplete(t);
}

bool SwitchRuntimeMan::TakesItems(switchType t) const {
    return IsOpen(t) && !ask(t, &LiveEvent::Record::hasEnough, false);
}

const SwitchInfo* SwitchRuntimeMan::HaveFestivalDropItem() const {
    for (const SwitchInfo* festival : ConfigManager::Instance().switchConfMan.GetFestivalInfo())
        if (TakesItems(festival->ActivityID)) return festival;
    return nullptr;
}

bool SwitchRuntimeMan::IsInLevel(switchType t, int level) const {
    const SwitchInfo* info = switchedOn(t);
    if (!info) return false;
    constexpr int earlySeason = 15;  // for a part of the players
    const bool early = t == switchType::season && info->MinLev > 0 &&
                       FireBaseABVersion::GetABValue(FireBaseABVersion::SEASON_OPENLEVEL) == 1;
    return level >= (early ? earlySeason : info->MinLev) && (info->MaxLev == 0 || level <= info->MaxLev);
}

int SwitchRuntimeMan::GetActivityCloseTime(switchType t) const {
    if (const auto trial = trials.find(t); trial != trials.end())
        return std::max(int(trial->second.until.secondsSince(now())), EventPeriod::over);
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(t);
    if (!info) return EventPeriod::over;
    if (const auto left = ownTimeLeft(t)) return *left;
    return EventPeriod::timeLeft(*info, EventTimes::read(t), now());
}

int SwitchRuntimeMan::GetOpenLevel(switchType t) const {
    if (trials.contains(t)) return 0;  // for testers, any
    const SwitchInfo* info = switchedOn(t);
    return info ? info->MinLev : -1;
}

bool SwitchRuntimeMan::DailyTaskCanOpen() const {
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(switchType::dailyTask);
    return !info || (info->Switch && openedLevel() >= info->MinLev);
}

std::string_view SwitchRuntimeMan::GetActivityEventName(switchType t) const {
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(t);
    return info ? EventPeriod::secondName(*info, now()) : "";
}

void SwitchRuntimeMan::CheckResetData(const LiveEvent& event) {
    const switchType t = event.event;
    const SwitchInfo* info = ConfigManager::Instance().switchConfMan.GetInfo(t);
    bool begins = false;
    if (const auto trial = trials.find(t); trial != trials.end()) {
        const bool over = !isInTime(t);
        begins = over && !trial->second.ended && waiting(t) > 0;
        trial->second.ended = over;
    } else if (info && !IsInLevel(t, openedLevel())) {
        EventTimes::forget(t);
    } else if (info && !ownTimeLeft(t)) {
        const EventPeriod::Times times = EventTimes::read(t);
        const EventPeriod::Next next = EventPeriod::next(*info, times,
                                                         {.waiting = waiting(t),
                                                          .complete = isComplete(t),
                                                          .used = ask(t, &LiveEvent::Record::used, false),
                                                          .due = ask(t, &LiveEvent::Record::due, false)},
                                                         now());
        if (next.times != times) EventTimes::store(t, next.times);
        begins = next.begins;
    }
    if (begins && event.record.newPeriod) event.record.newPeriod();
}

}  // namespace game
