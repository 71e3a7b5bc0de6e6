#include "game/online/server_client.h"

#include "engine/core/cipher.h"
#include "engine/core/engine_config.h"
#include "engine/core/text_codec.h"
#include "game/hooks.h"
#include "game/online/player_account.h"
#include "game/online/server_fields.h"
#include "game/online/server_game_data.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/base/text.h"
#include "platform/services/device.h"

namespace game {

using platform::HttpRequest;
using platform::HttpResponse;

namespace {

constexpr double patience = 15;  // seconds
constexpr std::string_view signature = JEWELS_SERVER_SIGNATURE;

// The login has run out, or the server has forgotten it.
bool asksForLogin(int64_t status) { return status >= 1004 && status <= 1006; }

bool staysHere(std::string_view url) {
    for (const std::string_view host : {"http://127.0.0.1", "http://localhost", "http://[::1]"})
        if (url.starts_with(host) && url.size() > host.size() &&
            (url[host.size()] == ':' || url[host.size()] == '/'))
            return true;
    return false;
}

std::string textOf(const platform::Json& answer, std::string_view key) {
    std::string text;
    ServerFields::readText(key, answer, text);
    return text;
}

// None for what wasn't signed by our server.
std::optional<std::string> unpack(const platform::Json& answer) {
    const std::string data = textOf(answer, "data");
    if (ServerClient::signatureOf(data, textOf(answer, "time")) != textOf(answer, "hash"))
        return std::nullopt;
    const auto enciphered = engine::TextCodec::gunzipText(data);
    return enciphered ? engine::Aes::decrypt(*enciphered) : std::nullopt;
}

}  // namespace

std::string ServerClient::apiUrl() {
    return developerUrl.empty() ? engine::Engine::instance().engineConfig.getText("api_service_url")
                                : developerUrl;
}

bool ServerClient::hasServer() {
    const std::string url = apiUrl();
    return url.starts_with("https://") || staysHere(url);
}

std::string ServerClient::signatureOf(std::string_view packData, std::string_view time) {
    return engine::TextCodec::md5Of(platform::concat(packData, signature, time));
}

std::string ServerClient::pack(std::string_view text) {
    return engine::TextCodec::gzipText(engine::Aes::encrypt(text).value_or(""));
}

std::string ServerClient::signedBody(std::string_view contentJson) {
    const std::string data = pack(contentJson);
    const std::string time = std::to_string(platform::Clock::shared().utc().unixMilliseconds() / 1000);
    return Json{{"PackData", data}, {"PackTime", time}, {"PackHash", signatureOf(data, time)}}.dump();
}

void ServerClient::ask(std::string action, Json parameters, WhenAnswered done) {
    begin(std::make_shared<Request>(
        Request{std::move(action), std::move(parameters), std::move(done), nullptr}));
}

void ServerClient::askPacked(std::string action, Json parameters, WhenUnpacked done) {
    begin(std::make_shared<Request>(
        Request{std::move(action), std::move(parameters), nullptr, std::move(done)}));
}

void ServerClient::begin(const Pending& request) {
    if (!hasServer())
        return platform::MainThreadQueue::shared().post([request] { fail(*request, noConnection); });
    if (!request->withToken || !PlayerAccount::instance().token.empty()) return send(request);
    logInAsGuest([this, request](bool loggedIn) { loggedIn ? send(request) : fail(*request, noConnection); });
}

void ServerClient::send(const Pending& request) {
    const std::string text = request->parameters.dump(-1, ' ', false, Json::error_handler_t::replace);
    HttpRequest post = HttpRequest::json(platform::concat(apiUrl(), "/", request->action),
                                         request->packed ? signedBody(text) : text);
    if (request->withToken)
        post.headers.emplace_back("Authorization",
                                  platform::concat("Bearer ", PlayerAccount::instance().token));
    post.timeout = patience;
    platform::HttpClient::shared().send(
        std::move(post), [this, request](const HttpResponse& response) { received(request, response); });
}

void ServerClient::received(const Pending& request, const HttpResponse& response) {
    if (!response.ok()) return fail(*request, noConnection);
    if (response.status != 200 || response.body.empty()) return fail(*request, noAnswer);
    const std::optional<Json> answer = platform::parseJson(response.body, request->action);
    if (!answer || !answer->is_object()) return fail(*request, notUnderstood);
    try {
        int64_t status = 500, code = 0;
        ServerFields::readLong("status", *answer, status);
        if (request->withToken && asksForLogin(status) && !std::exchange(request->loggedInAgain, true)) {
            PlayerAccount::instance().token.clear();
            return begin(request);
        }
        if (!request->packed) {
            if (request->plain) request->plain(status, &*answer);
            return;
        }
        if (!answer->contains("hash")) return fail(*request, notUnderstood);
        ServerFields::readLong("code", *answer, code);
        const std::optional<std::string> content = unpack(*answer);
        request->packed(code, content ? &*content : nullptr);
    } catch (const std::exception& error) {
        platform::logWarning("The server's answer to ", request->action, ": ", error.what());
        fail(*request, notUnderstood);
    }
}

void ServerClient::fail(const Request& request, Failure reason) {
    if (request.plain) request.plain(0, nullptr);
    if (request.packed) request.packed(reason, nullptr);
}

void ServerClient::checkReachable(std::function<void(bool)> done) {
    if (!hasServer()) return done(false);
    HttpRequest question = HttpRequest::form(platform::concat(apiUrl(), "/check"), {});
    question.timeout = patience;
    platform::HttpClient::shared().send(std::move(question), [done = std::move(done)](const HttpResponse& r) {
        done(r.ok() && r.body == "1");
    });
}

// --- login ---

void ServerClient::logInAsGuest(std::function<void(bool)> done) {
    waitingForLogin_.push_back(std::move(done));
    if (waitingForLogin_.size() > 1) return;
    const platform::Device& device = platform::Device::shared();
    auto login = std::make_shared<Request>();
    login->action = "guestlogin";
    login->withToken = false;
    login->parameters = {{"DeviceID", device.uniqueId()},
                         {"GuestID", int(PlayerAccount::instance().guestID)},
                         {"ClientVersion", device.appVersion()},
                         {"TimeZoneOffset", timeZoneOffset()}};
    login->plain = [this](int64_t status, const Json* answer) {
        const bool loggedIn = takeLogin(status, answer);
        for (const auto& waiting : std::exchange(waitingForLogin_, {}))
            if (waiting) waiting(loggedIn);
    };
    begin(login);
}

bool ServerClient::takeLogin(int64_t status, const Json* answer) {
    using namespace ServerFields;
    if (status != 200 || !answer) return false;
    PlayerAccount& account = PlayerAccount::instance();
    ServerGameData& server = ServerGameData::instance();
    try {
        int guest = account.guestID;
        if (readInt("guestid", *answer, guest)) account.guestID = guest;
        readText("token", *answer, account.token);
        if (platform::DateTime time; readDateTime("time", *answer, time)) server.setServerTime(time);
        readIntArray("version", *answer, server.serverVersion);
        readDateTime("crown_starttime", *answer, server.crownPeriod.startDateTime);
        readDateTime("crown_endtime", *answer, server.crownPeriod.endDateTime);
    } catch (const std::exception& error) {
        platform::logWarning("The server's answer to a login: ", error.what());
    }
    return !account.token.empty();
}

void ServerClient::connect() {
    logInAsGuest([this](bool loggedIn) {
        if (!loggedIn) return;
        sendPlayerInfo();
        Hooks::loggedIn();
    });
}

void ServerClient::sendPlayerInfo() {
    const PlayerInfo& player = PlayerAccount::instance().playerInfo;
    ask("setplayerinfo", {{"Nickname", player.nickName.get()},
                          {"Headicon", int(player.headIconID)},
                          {"Headframe", int(player.headFrameID)}});
}

}  // namespace game
