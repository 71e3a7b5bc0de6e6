#include "game/live/live_event.h"

#include <algorithm>

#include "game/config/feature_table.h"
#include "game/config/localization.h"
#include "game/config/tables.h"
#include "game/live/event_times.h"
#include "game/live/features.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "game/ui/windows.h"
#include "platform/base/text.h"
#include "platform/storage/json.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

std::vector<const LiveEvent*>& events() {
    static std::vector<const LiveEvent*> all;
    return all;
}

Features& switches() { return Features::instance(); }

constexpr const char* inRecord = "live_events";

}  // namespace

LiveEvent::LiveEvent(Feature itsEvent, const Record& itsRecord)
    : event(itsEvent), record(itsRecord), levels_(itsEvent, itsRecord.levels) {
    EventButton::Row row = record.button;
    row.event = event;
    if (!row.window.empty()) button_ = std::make_unique<EventButton>(row);
    events().insert(std::ranges::upper_bound(events(), event, {}, &LiveEvent::event), this);
}

LiveEvent::~LiveEvent() { std::erase(events(), this); }

const std::vector<const LiveEvent*>& LiveEvent::all() { return events(); }

const LiveEvent* LiveEvent::find(Feature event) {
    const auto found = std::ranges::lower_bound(events(), event, {}, &LiveEvent::event);
    return found != events().end() && (*found)->event == event ? *found : nullptr;
}

void LiveEvent::beginPeriods() {
    for (const LiveEvent* event : events()) switches().beginPeriodIfDue(*event);
}

void LiveEvent::showNames() {
    Localization::OtherKeys names;
    for (const LiveEvent* event : events())
        if (const std::string_view second = switches().secondName(event->event); !second.empty())
            names[Tables::instance().featureTable.find(event->event)->name] = second;
    Localization::replaceKeys(std::move(names));
}

void LiveEvent::wipe() {
    for (const LiveEvent* event : events()) {
        if (event->record.wiped) event->record.wiped();
        EventTimes::forget(event->event);
    }
}

// Each belongs to one event; those that tell when the periods have begun, to all.
template <class Use>
static void eachStoredWord(Use use) {
    for (const LiveEvent* event : events())
        for (const std::string_view word : platform::split(event->record.stored, ' '))
            if (!word.empty()) use(word);
    for (const std::string_view word : EventTimes::stored) use(word);
}

void LiveEvent::addTo(Json& record) {
    Json& progress = record[inRecord] = Json::object();
    eachStoredWord([&](std::string_view word) { Settings::shared().copyTo(progress, word); });
}

void LiveEvent::readFrom(const Json& record) {
    const auto progress = record.find(inRecord);
    if (progress == record.end() || !progress->is_object()) return;
    eachStoredWord([&](std::string_view word) { Settings::shared().takeFrom(*progress, word); });
}

int LiveEvent::coinsToShow() {
    int coins = 0;
    for (const LiveEvent* event : events())
        if (event->record.coinsToShow) coins += event->record.coinsToShow();
    return coins;
}

int LiveEvent::displayedCoins() {
    const int coins = Player::instance().coins();
    return std::max(coins - PlayerGoods::instance().coinsToShow - coinsToShow(), 0);
}

bool LiveEvent::hasJustBegun(Feature event) {
    return switches().firstLevelOf(event) == Player::instance().openedLevel;
}

bool LiveEvent::opensAt(Moment moment) const {
    return record.opensItself && switches().hasButton(event) && record.opensItself(moment);
}

void LiveEvent::openItself() const {
    if (record.invitation.empty())
        EventButton::open(event);
    else
        Windows::openOnce(record.invitation, "CanvasH");
}

}  // namespace game
