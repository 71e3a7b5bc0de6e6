/*
 * Stands in for the cloud services with a local JSON file. fetchValues() merges it into `values`,
 * where value() looks keys up; before that, a lookup finds only what was put there directly. Both
 * callbacks go out through `control`.
 */
#include "platform/services/cloud.h"

#include "platform/base/log.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace platform {

namespace {
constexpr std::string_view valuesFile = "RemoteValues.json";
}

std::unique_ptr<Cloud> Cloud::makeDefault() { return std::make_unique<CloudStandIn>(); }

void CloudStandIn::start(std::function<void(bool)> done) { control.reply(std::move(done)); }

void CloudStandIn::fetchValues(std::function<void()> done) {
    const Files& files = Files::shared();
    const bool reached = control.answer != StandInAnswer::hang && control.answer != StandInAnswer::fail;
    if (reached && files.hasUserFile(valuesFile)) {
        const std::optional<std::string> text = files.readUserFile(valuesFile);
        const std::optional<Json> json = text ? parseJson(*text, valuesFile) : std::nullopt;
        // A file that is missing or can't be parsed leaves the old values in place, and a key that
        // has gone from the file keeps its last value. Text is stored without its quotes, anything
        // else as JSON writes it: the number 1 becomes "1".
        if (json && json->is_object())
            for (const auto& [key, value] : json->items())
                values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    // `done` isn't told of a failure: the bool is dropped.
    control.reply([done = std::move(done)](bool) { done(); });
}

void CloudStandIn::setConsent(bool forAdvertisements, bool forStatistics) {
    const auto word = [](bool allowed) { return allowed ? "allowed" : "refused"; };
    logInfo("The player's data: advertisements ", word(forAdvertisements), ", statistics ",
            word(forStatistics));
}

std::optional<std::string> CloudStandIn::value(std::string_view key) const {
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace platform
