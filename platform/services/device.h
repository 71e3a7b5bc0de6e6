// What the game asks of the machine it runs on: who it is, what it has left, vibration and outside links.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/services/service.h"

namespace platform {

// A "mailto:" address for Device::openAddress that begins a mail with this text.
std::string mailAddress(std::string_view to, std::string_view subject, std::string_view body);

class Device : public Service<Device> {
  public:
    virtual ~Device() = default;

    // The English name of the system's language, such as "English", "ChineseSimplified" or "Turkish";
    // "Unknown" for languages that the game isn't made for.
    virtual std::string language() const;

    std::string applicationId() const;  // the program's name in stores, before the dot of its products
    std::string appVersion() const;     // three numbers joined by dots
    int versionCode() const;            // grows with each version

    // Made once and kept in the user folder.
    virtual std::string uniqueId() const;
    virtual std::string name() const;
    virtual std::string operatingSystem() const;
    virtual std::string processor() const;

    // In bytes; 0 when the system doesn't tell.
    virtual int64_t memorySize() const;
    virtual int64_t availableMemory() const;
    virtual int64_t processMemory() const;
    // Free for the user folder; the largest number when the system doesn't tell.
    virtual int64_t freeDiskSpace() const;

    virtual bool networkReachable() const;
    virtual std::string networkAddress() const;  // the last IPv4 address of the machine, or empty

    // Without a motor, what the game asks for can only be looked at.
    virtual bool canVibrate() const { return false; }
    void vibrate(int milliseconds);
    int lastVibration() const { return lastVibration_; }
    int vibrations() const { return vibrations_; }  // so far

    // Opens a "https://" or "mailto:" address in the player's browser or mail program. Others are refused.
    bool openAddress(std::string_view address);

    static std::unique_ptr<Device> makeDefault();

  protected:
    virtual bool openWithSystem(const std::string& address);

  private:
    mutable std::string id_;  // once somebody asked
    int lastVibration_ = 0, vibrations_ = 0;
};

}  // namespace platform
