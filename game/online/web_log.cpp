/*
 * Turns each record into JSON text and posts it, or keeps it in waiting_ while the network is away
 * or after a failed post. A later report with withWaiting joins the queue and sends a batch from
 * it, newest first; entries leave only after a successful answer or when the queue is full. Texts
 * in the queue are unique, which lets each answer find its entry by text.
 */
#include "game/online/web_log.h"

#include <algorithm>

#include "engine/core/game_config.h"
#include "game/online/server_client.h"
#include "platform/services/device.h"
#include "platform/services/http.h"
#include "platform/storage/json.h"

namespace game {

namespace {
constexpr int mostAtOnce = 11;
constexpr size_t mostWaiting = 500;  // the oldest are given up
constexpr std::string_view platformName = "20001";
}  // namespace

void WebLog::report(Json record, bool withWaiting) {
    if (engine::GameConfig::instance().isQA || !ServerClient::hasServer()) return;
    const Device& device = Device::shared();
    record["version"] = device.appVersion();
    record["id"] = device.uniqueId();
    record["platform"] = platformName;
    // Bytes that aren't valid UTF-8 are replaced; the default handling would throw.
    const std::string text = record.dump(-1, ' ', false, Json::error_handler_t::replace);

    if (!device.networkReachable()) {
        keep(text);
        return;
    }
    if (withWaiting && !waiting_.empty()) {
        if (keep(text)) sendWaiting();
        return;
    }
    if (text == last_) return;
    last_ = text;
    post(text, [this, text](bool arrived) {
        if (!arrived) keep(text);
    });
}

bool WebLog::keep(const std::string& text) {
    if (std::ranges::find(waiting_, text, &Waiting::text) != waiting_.end()) return false;
    // An entry under way stays even when the queue is full, since its answer will look it up.
    if (waiting_.size() >= mostWaiting && !waiting_.front().underWay) waiting_.erase(waiting_.begin());
    waiting_.push_back({text});
    return true;
}

void WebLog::sendWaiting() {
    int count = 0;
    // Starts from the back, so the record just kept goes out with up to ten older ones.
    for (auto waiting = waiting_.rbegin(); waiting != waiting_.rend() && count < mostAtOnce; ++waiting) {
        if (waiting->underWay) continue;
        waiting->underWay = true;
        ++count;
        post(waiting->text, [this, text = waiting->text](bool arrived) {
            const auto sent = std::ranges::find(waiting_, text, &Waiting::text);
            if (arrived)
                waiting_.erase(sent);
            else
                sent->underWay = false;
        });
    }
}

void WebLog::post(const std::string& text, std::function<void(bool)> done) {
    HttpClient::shared().send(
        HttpRequest::form(ServerClient::apiUrl() + "/log", {{"json", text}}),
        [done = std::move(done)](const HttpResponse& response) { done(response.ok()); });
}

}  // namespace game
