#include "game/ui/reminders.h"

#include <algorithm>

#include "engine/core/stored_value.h"
#include "game/config/localization.h"
#include "game/online/feature_values.h"
#include "game/player/player_lives.h"
#include "platform/base/log.h"
#include "platform/services/notifications.h"

namespace game {

DESCRIBE(Reminders) {}

namespace {

engine::Stored<int> noticesOn{"NotifyOpen", 1};

constexpr char channelId[] = "reminders";
constexpr int mostOnOneDate = 3;
constexpr int nightBegins = 21, nightEnds = 8;  // hours
constexpr double hour = 3600, day = 24 * hour;
constexpr double untilLivesAreFull = 2.5 * hour;
constexpr int daysAway[] = {1, 2, 3, 4, 5, 6, 15, 30};

}  // namespace

DateTime Reminders::daytimeFor(DateTime due) {
    // Late notices are spread over the morning instead of all coming at its beginning.
    if (due.hour() >= nightBegins) due = due.addSeconds((24 - nightBegins + nightEnds) * hour);
    if (due.hour() < nightEnds) due = due.addSeconds((nightEnds - due.hour()) * hour);
    return due;
}

bool Reminders::isDayFull(std::span<const Accepted> notices, DateTime at, int replaced) {
    return std::ranges::count_if(notices, [&](const Accepted& notice) {
               return notice.id != replaced && notice.at.date() == at.date();
           }) >= mostOnOneDate;
}

void Reminders::onStart() { start(prepare()); }

Sequence Reminders::prepare() {
    Notifications::shared().requestPermission();
    co_await until([] { return Notifications::shared().permission() != Notifications::Permission::pending; });
    Notifications& device = Notifications::shared();
    device.cancelScheduled();
    device.cancelShown();
    device.openChannel({channelId, "Reminders", "Game reminders"});
    prepared_ = true;
}

void Reminders::onFocus(bool focus) {
    if (focus && prepared_) Notifications::shared().cancelShown();
}

int Reminders::schedule(const Reminder& info, int replaced) {
    if (!canSend()) return none;
    const DateTime at = daytimeFor(Clock::shared().local().addSeconds(info.seconds));
    if (isDayFull(accepted_, at, replaced)) {
        logInfo("Same day ", at.text(), " already has ", mostOnOneDate, " times");
        return none;
    }
    Notifications& device = Notifications::shared();
    if (replaced != none) {
        device.cancel(replaced);
        std::erase_if(accepted_, [&](const Accepted& notice) { return notice.id == replaced; });
    }
    const int id = device.schedule(channelId, {info.title, info.text, at});
    accepted_.push_back({id, at});
    return id;
}

void Reminders::scheduleFullLivesReminder() {
    if (PlayerLives::instance().canPlay()) return;
    const Reminder info{Localization::translate("IDS_NOTIFY_LIFEFULL_TITLE"),
                        Localization::translate("IDS_NOTIFY_LIFEFULL_TEXT"), untilLivesAreFull};
    // Where there is no room for a new one, the old one stays.
    if (const int id = schedule(info, fullLivesNotice_); id != none) fullLivesNotice_ = id;
}

void Reminders::scheduleAwayReminders() {
    if (awayNotified_ || !canSend()) return;
    for (const int days : daysAway)
        schedule({Localization::translate("IDS_NOTIFY_AFKDAYS_TITLE"),
                  Localization::translate("IDS_NOTIFY_AFKDAYS_TEXT"), days * day});
    awayNotified_ = true;
}

bool Reminders::isOffered() { return FeatureValues::valueOf(FeatureValues::notifications) != 0; }

bool Reminders::isOn() { return noticesOn != 0; }

void Reminders::setOn(bool open) {
    noticesOn = open;
    if (open || !prepared_) return;
    Notifications::shared().cancelScheduled();
    accepted_.clear();
    fullLivesNotice_ = none;
    awayNotified_ = false;
}

}  // namespace game
