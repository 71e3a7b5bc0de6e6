#include "game/live/live_event.h"

#include <algorithm>

#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/live/event_times.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup_create.h"

namespace game {

namespace {

std::vector<const LiveEvent*>& events() {
    static std::vector<const LiveEvent*> all;
    return all;
}

SwitchRuntimeMan& switches() { return SwitchRuntimeMan::Instance(); }

}  // namespace

LiveEvent::LiveEvent(switchType itsEvent, const Record& itsRecord)
    : event(itsEvent), record(itsRecord), levels_(itsEvent, itsRecord.levels) {
    if (!record.window.empty())
        button_.emplace(EventButton::Row{.event = event,
                                         .window = record.window,
                                         .picture = record.picture,
                                         .side = record.side,
                                         .waiting = record.waiting,
                                         .pressed = record.pressed,
                                         .thing = record.thing,
                                         .extra = record.extra,
                                         .leavesWhenIdle = record.leavesWhenIdle,
                                         .worthALook = record.worthALook});
    events().insert(std::ranges::upper_bound(events(), event, {}, &LiveEvent::event), this);
}

LiveEvent::~LiveEvent() { std::erase(events(), this); }

const std::vector<const LiveEvent*>& LiveEvent::all() { return events(); }

const LiveEvent* LiveEvent::find(switchType event) {
    const auto found = std::ranges::lower_bound(events(), event, {}, &LiveEvent::event);
    return found != events().end() && (*found)->event == event ? *found : nullptr;
}

void LiveEvent::beginPeriods() {
    for (const LiveEvent* event : events()) switches().CheckResetData(*event);
}

void LiveEvent::showNames() {
    Localization::OtherKeys names;
    for (const LiveEvent* event : events())
        if (const std::string_view second = switches().GetActivityEventName(event->event); !second.empty())
            names[ConfigManager::Instance().switchConfMan.GetInfo(event->event)->Name] = second;
    Localization::ReadAs(std::move(names));
}

void LiveEvent::wipe() {
    for (const LiveEvent* event : events()) {
        if (event->record.wiped) event->record.wiped();
        EventTimes::forget(event->event);
    }
}

int LiveEvent::coinsToShow() {
    int coins = 0;
    for (const LiveEvent* event : events())
        if (event->record.coinsToShow) coins += event->record.coinsToShow();
    return coins;
}

int LiveEvent::displayedCoins() {
    const int coins = engine::VavaraZodadaData::Instance().playerCoin();
    return std::max(coins - RozozaDoriData::Instance().LevelEndGold - coinsToShow(), 0);
}

bool LiveEvent::hasJustBegun(switchType event) {
    return switches().GetOpenLevel(event) == engine::VavaraZodadaData::Instance().openedLevel;
}

const LiveEvent* LiveEvent::opening(Moment moment) {
    const auto due = std::ranges::find_if(events(), [moment](const LiveEvent* event) {
        return event->record.opensItself && switches().NeedShow(event->event) &&
               event->record.opensItself(moment);
    });
    return due == events().end() ? nullptr : *due;
}

void LiveEvent::openItself() const {
    if (record.invitation.empty())
        EventButton::open(event);
    else
        PopupCreate::OpenOnce(record.invitation, "CanvasH");
}

}  // namespace game
