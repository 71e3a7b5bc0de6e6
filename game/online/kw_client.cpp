#include "game/online/kw_client.h"

#include "engine/core/cipher.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/text_codec.h"
#include "game/online/kw_account.h"
#include "game/online/kw_get_info_from_s2c.h"
#include "game/online/kw_server_game_data.h"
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
    Kw_GetInfoFromS2C::GetString(key, answer, text);
    return text;
}

// None for what wasn't signed by our server.
std::optional<std::string> unpack(const platform::Json& answer) {
    const std::string data = textOf(answer, "data");
    if (Kw_Client::GetHashCode(data, textOf(answer, "time")) != textOf(answer, "hash")) return std::nullopt;
    const auto enciphered = engine::ZipHelper::GZipDecompressString(data);
    return enciphered ? engine::AESEncrypt::AesDecrypt(*enciphered) : std::nullopt;
}

}  // namespace

std::string Kw_Client::GetApiUrl() {
    return developerUrl.empty() ? engine::Engine::Instance().engineConfig.GetStr("api_service_url")
                                : developerUrl;
}

bool Kw_Client::hasServer() {
    const std::string url = GetApiUrl();
    return url.starts_with("https://") || staysHere(url);
}

std::string Kw_Client::GetHashCode(std::string_view packData, std::string_view time) {
    return engine::MD5Hash::CalculateMD5Hash(platform::concat(packData, signature, time));
}

std::string Kw_Client::pack(std::string_view text) {
    return engine::ZipHelper::GZipCompressString(engine::AESEncrypt::AesEncrypt(text).value_or(""));
}

std::string Kw_Client::GetRequestJson(std::string_view contentJson) {
    const std::string data = pack(contentJson);
    const std::string time = std::to_string(platform::Clock::shared().utc().unixMilliseconds() / 1000);
    return Json{{"PackData", data}, {"PackTime", time}, {"PackHash", GetHashCode(data, time)}}.dump();
}

void Kw_Client::SendInfoToServer(std::string action, Json parameters, RequestCallBack done) {
    begin(std::make_shared<Request>(
        Request{std::move(action), std::move(parameters), std::move(done), nullptr}));
}

void Kw_Client::SendPackedToServer(std::string action, Json parameters, RequestCallBackJson done) {
    begin(std::make_shared<Request>(
        Request{std::move(action), std::move(parameters), nullptr, std::move(done)}));
}

void Kw_Client::begin(const Pending& request) {
    if (!hasServer())
        return platform::MainThreadQueue::shared().post([request] { fail(*request, noConnection); });
    if (!request->withToken || !Kw_Account::Instance().token.empty()) return send(request);
    GuestLogin([this, request](bool loggedIn) { loggedIn ? send(request) : fail(*request, noConnection); });
}

void Kw_Client::send(const Pending& request) {
    const std::string text = request->parameters.dump(-1, ' ', false, Json::error_handler_t::replace);
    HttpRequest post = HttpRequest::json(platform::concat(GetApiUrl(), "/", request->action),
                                         request->packed ? GetRequestJson(text) : text);
    if (request->withToken)
        post.headers.emplace_back("Authorization", platform::concat("Bearer ", Kw_Account::Instance().token));
    post.timeout = patience;
    platform::HttpClient::shared().send(
        std::move(post), [this, request](const HttpResponse& response) { received(request, response); });
}

void Kw_Client::received(const Pending& request, const HttpResponse& response) {
    if (!response.ok()) return fail(*request, noConnection);
    if (response.status != 200 || response.body.empty()) return fail(*request, noAnswer);
    const std::optional<Json> answer = platform::parseJson(response.body, request->action);
    if (!answer || !answer->is_object()) return fail(*request, notUnderstood);
    try {
        int64_t status = 500, code = 0;
        Kw_GetInfoFromS2C::GetLong("status", *answer, status);
        if (request->withToken && asksForLogin(status) && !std::exchange(request->loggedInAgain, true)) {
            Kw_Account::Instance().token.clear();
            return begin(request);
        }
        if (!request->packed) {
            if (request->plain) request->plain(status, &*answer);
            return;
        }
        if (!answer->contains("hash")) return fail(*request, notUnderstood);
        Kw_GetInfoFromS2C::GetLong("code", *answer, code);
        const std::optional<std::string> content = unpack(*answer);
        request->packed(code, content ? &*content : nullptr);
    } catch (const std::exception& error) {
        platform::logWarning("The server's answer to ", request->action, ": ", error.what());
        fail(*request, notUnderstood);
    }
}

void Kw_Client::fail(const Request& request, Failure reason) {
    if (request.plain) request.plain(0, nullptr);
    if (request.packed) request.packed(reason, nullptr);
}

void Kw_Client::CheckVerify(std::function<void(bool)> done) {
    if (!hasServer()) return done(false);
    HttpRequest question = HttpRequest::form(platform::concat(GetApiUrl(), "/check"), {});
    question.timeout = patience;
    platform::HttpClient::shared().send(std::move(question), [done = std::move(done)](const HttpResponse& r) {
        done(r.ok() && r.body == "1");
    });
}

// --- login ---

void Kw_Client::GuestLogin(std::function<void(bool)> done) {
    waitingForLogin_.push_back(std::move(done));
    if (waitingForLogin_.size() > 1) return;
    const platform::Device& device = platform::Device::shared();
    auto login = std::make_shared<Request>();
    login->action = "guestlogin";
    login->withToken = false;
    login->parameters = {{"DeviceID", device.uniqueId()},
                         {"GuestID", int(Kw_Account::Instance().guestID)},
                         {"ClientVersion", device.appVersion()},
                         {"TimeZoneOffset", GetClientTimeZoneOffset()}};
    login->plain = [this](int64_t status, const Json* answer) {
        const bool loggedIn = takeLogin(status, answer);
        for (const auto& waiting : std::exchange(waitingForLogin_, {}))
            if (waiting) waiting(loggedIn);
    };
    begin(login);
}

bool Kw_Client::takeLogin(int64_t status, const Json* answer) {
    using namespace Kw_GetInfoFromS2C;
    if (status != 200 || !answer) return false;
    Kw_Account& account = Kw_Account::Instance();
    Kw_ServerGameData& server = Kw_ServerGameData::Instance();
    try {
        int guest = account.guestID;
        if (GetLongToInt("guestid", *answer, guest)) account.guestID = guest;
        GetString("token", *answer, account.token);
        if (platform::DateTime time; GetDateTime("time", *answer, time)) server.setServerTime(time);
        GetIntArray("version", *answer, server.serverVersion);
        GetDateTime("crown_starttime", *answer, server.crownGroupActivityData.startDateTime);
        GetDateTime("crown_endtime", *answer, server.crownGroupActivityData.endDateTime);
    } catch (const std::exception& error) {
        platform::logWarning("The server's answer to a login: ", error.what());
    }
    return !account.token.empty();
}

void Kw_Client::LoginServer() {
    GuestLogin([this](bool loggedIn) {
        if (!loggedIn) return;
        SendPlyaerInfoToServer();
        engine::KwMapDataDelegate::Instance().LoginGameSuccessCallback();
    });
}

void Kw_Client::SendPlyaerInfoToServer() {
    const Kw_PlayerInfo& player = Kw_Account::Instance().playerInfo;
    SendInfoToServer("setplayerinfo", {{"Nickname", player.nickName.get()},
                                       {"Headicon", int(player.headIconID)},
                                       {"Headframe", int(player.headFrameID)}});
}

}  // namespace game
