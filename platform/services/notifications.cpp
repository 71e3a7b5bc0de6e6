#include "platform/services/notifications.h"

namespace platform {

namespace {
bool isShown(const NotificationsStandIn::Sent& sent) { return sent.notice.at <= Clock::shared().local(); }
}  // namespace

std::unique_ptr<Notifications> Notifications::makeDefault() {
    return std::make_unique<NotificationsStandIn>();
}

Notifications::Permission NotificationsStandIn::permission() const {
    if (!asked_ || control.answer == StandInAnswer::hang) return Permission::pending;
    return control.answer == StandInAnswer::ok ? Permission::granted : Permission::denied;
}

void NotificationsStandIn::openChannel(const Channel& channel) {
    std::erase_if(channels, [&](const Channel& known) { return known.id == channel.id; });
    channels.push_back(channel);
}

int NotificationsStandIn::schedule(std::string_view channel, const Notice& notice) {
    sent.push_back({nextId_, std::string(channel), notice});
    return nextId_++;
}

void NotificationsStandIn::cancel(int id) {
    std::erase_if(sent, [id](const Sent& one) { return one.id == id; });
}

void NotificationsStandIn::cancelScheduled() {
    std::erase_if(sent, [](const Sent& one) { return !isShown(one); });
}

void NotificationsStandIn::cancelShown() { std::erase_if(sent, isShown); }

}  // namespace platform
