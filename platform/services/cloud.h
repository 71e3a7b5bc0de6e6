// The cloud services that a game is published with: values that can be changed from outside while the game is
// with its players, and statistics of events.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "platform/services/service.h"
#include "platform/services/stand_in.h"

namespace platform {

class Cloud : public Service<Cloud> {
  public:
    virtual ~Cloud() = default;

    // All answers arrive on the main thread, never before the call returns, and perhaps never.
    // Whether the services can be used here.
    virtual void start(std::function<void(bool available)> done) = 0;
    // Asks for the latest values; until then those of the last time hold.
    virtual void fetchValues(std::function<void()> done) = 0;
    // None when it was never set from outside.
    virtual std::optional<std::string> value(std::string_view key) const = 0;

    using Parameters = std::vector<std::pair<std::string, std::variant<int64_t, double, std::string>>>;
    virtual void logEvent(std::string_view name, const Parameters& parameters) = 0;
    // What the player allows to be stored and used of his data.
    virtual void setConsent(bool forAdvertisements, bool forStatistics) = 0;

    static std::unique_ptr<Cloud> makeDefault();
};

// Serves as long as there is no other, as the stand-in "cloud". Its values are those of RemoteValues.json in
// the user folder, if there is one: {"s6_ab_volcano": 1}. Nobody counts its events.
class CloudStandIn : public Cloud {
  public:
    void start(std::function<void(bool available)> done) override;
    void fetchValues(std::function<void()> done) override;
    std::optional<std::string> value(std::string_view key) const override;
    void logEvent(std::string_view, const Parameters&) override {}
    void setConsent(bool forAdvertisements, bool forStatistics) override;

    StandInControl control{"cloud"};
    std::map<std::string, std::string, std::less<>> values;
};

}  // namespace platform
