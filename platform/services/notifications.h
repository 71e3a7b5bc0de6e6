// The device's notices: short messages that it shows at a set time, also while the program is closed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/clock.h"
#include "platform/services/service.h"
#include "platform/services/stand_in.h"

namespace platform {

class Notifications : public Service<Notifications> {
  public:
    virtual ~Notifications() = default;

    // Whether this machine shows any.
    virtual bool reachThePlayer() const = 0;

    // Asks the player. Without permission everything below still works, but nothing is shown.
    enum class Permission { pending, granted, denied };
    virtual void requestPermission() = 0;
    virtual Permission permission() const = 0;

    // What the player finds in the device's settings. Opened again, it begins anew.
    struct Channel {
        std::string id, name, description;
    };
    virtual void openChannel(const Channel& channel) = 0;

    // Shown at that local time, unless the program is in front then, and gone when it is tapped.
    struct Notice {
        std::string title, text;
        DateTime at;
    };
    virtual int schedule(std::string_view channel, const Notice& notice) = 0;  // its id, 0 or more

    // These reach the notices of earlier runs too.
    virtual void cancel(int id) = 0;
    virtual void cancelScheduled() = 0;
    virtual void cancelShown() = 0;

    static std::unique_ptr<Notifications> makeDefault();
};

// Serves as long as there is no other, as the stand-in "notifications": a desktop shows nothing for a program
// that is closed, so what the game asks for can only be looked at.
class NotificationsStandIn : public Notifications {
  public:
    bool reachThePlayer() const override { return false; }
    void requestPermission() override { asked_ = true; }
    Permission permission() const override;
    void openChannel(const Channel& channel) override;
    int schedule(std::string_view channel, const Notice& notice) override;
    void cancel(int id) override;
    void cancelScheduled() override;
    void cancelShown() override;

    struct Sent {
        int id;
        std::string channel;
        Notice notice;
    };
    std::vector<Sent> sent;  // in this order; shown once their time has come
    std::vector<Channel> channels;
    StandInControl control{"notifications"};

  private:
    bool asked_ = false;
    int nextId_ = 0;
};

}  // namespace platform
