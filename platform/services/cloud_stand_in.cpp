#include "platform/base/main_thread_queue.h"
#include "platform/services/cloud.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace platform {

namespace {
constexpr std::string_view valuesFile = "RemoteValues.json";
}

std::unique_ptr<Cloud> Cloud::makeDefault() { return std::make_unique<CloudStandIn>(); }

void CloudStandIn::start(std::function<void(bool)> done) {
    if (control.answer == StandInAnswer::hang) return;
    MainThreadQueue::shared().post([life = std::weak_ptr(life_), done = std::move(done),
                                    available = control.answer == StandInAnswer::ok] {
        if (!life.expired()) done(available);
    });
}

void CloudStandIn::fetchValues(std::function<void()> done) {
    if (control.answer == StandInAnswer::hang) return;
    const Files& files = Files::shared();
    if (control.answer == StandInAnswer::ok && files.hasUserFile(valuesFile)) {
        const std::optional<std::string> text = files.readUserFile(valuesFile);
        const std::optional<Json> json = text ? parseJson(*text, valuesFile) : std::nullopt;
        if (json && json->is_object())
            for (const auto& [key, value] : json->items())
                values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    MainThreadQueue::shared().post([life = std::weak_ptr(life_), done = std::move(done)] {
        if (!life.expired()) done();
    });
}

std::optional<std::string> CloudStandIn::value(std::string_view key) const {
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace platform
