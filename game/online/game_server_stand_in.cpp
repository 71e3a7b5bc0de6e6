#include "game/online/game_server_stand_in.h"

#ifdef JEWELS_QA

#include <algorithm>

#include "engine/core/cipher.h"
#include "engine/core/text_codec.h"
#include "game/online/kw_client.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/http.h"

namespace game {

struct GameServerStandIn::Action {
    std::string_view name;
    Json (*answer)(GameServerStandIn& server, const Json& request);
};

const GameServerStandIn::Action GameServerStandIn::actions[] = {
    {"guestlogin",
     [](GameServerStandIn& s, const Json& request) {
         ++s.logins;
         s.guest_ = request.value("GuestID", -1);
         if (!s.guests_.contains(s.guest_)) s.guest_ = s.guests_.rbegin()->first + 1;
         s.guests_[s.guest_];
         return Json{{"guestid", s.guest_},
                     {"token", platform::concat("token-", s.logins)},
                     {"time", platform::Clock::shared().utc().text()},
                     {"version", "1.0.0"}};
     }},
    {"setplayerinfo",
     [](GameServerStandIn& s, const Json& request) {
         Guest& guest = s.guests_[s.guest_];
         guest.name = request.value("Nickname", guest.name);
         guest.head = request.value("Headicon", guest.head);
         guest.frame = request.value("Headframe", guest.frame);
         return Json{{"code", 1}};
     }},
    {"setstarcount",
     [](GameServerStandIn& s, const Json& request) {
         s.guests_[s.guest_].stars = request.value("StarCount", 0);
         return Json{{"code", 1}, {"star_rank", 1}};
     }},
    {"setplayergameinfo",
     [](GameServerStandIn&, const Json&) {
         return Json{{"code", 1}, {"star_rank", 3}};
     }},
    {"getstarranking",
     [](GameServerStandIn& s, const Json&) { return s.ranking("star_ranking", "starCount"); }},
    {"getcrownranking",
     [](GameServerStandIn& s, const Json&) { return s.ranking("crown_ranking", "crownCount"); }},
    {"getcrownrankinggroup",
     [](GameServerStandIn& s, const Json&) { return s.ranking("crown_ranking", "crownCount"); }},
    {"getactivitydata",
     [](GameServerStandIn&, const Json&) {
         return Json{{"code", 1}};
     }},
    {"exchangegiftpack", [](GameServerStandIn& s, const Json& request) { return s.exchange(request); }},
};

GameServerStandIn::Json GameServerStandIn::ranking(std::string_view list, std::string_view countKey) const {
    std::vector<Guest> sorted;
    for (const auto& [id, guest] : guests_) sorted.push_back(guest);
    std::ranges::stable_sort(sorted, std::greater(), &Guest::stars);
    Json players = Json::array();
    for (const Guest& guest : sorted)
        players.push_back({{std::string(countKey), guest.stars},
                           {"nickname", guest.name},
                           {"headicon", guest.head},
                           {"headframe", guest.frame}});
    return {{"code", 1}, {"star_rank", 3}, {std::string(list), players}};
}

// Packed both ways. Each code is good once.
GameServerStandIn::Json GameServerStandIn::exchange(const Json& request) {
    const std::string data = request.value("PackData", ""), time = request.value("PackTime", "");
    if (Kw_Client::GetHashCode(data, time) != request.value("PackHash", "")) return {{"status", 400}};
    const auto text =
        engine::AESEncrypt::AesDecrypt(engine::ZipHelper::GZipDecompressString(data).value_or(""));
    const auto asked = platform::parseJson(text.value_or(""), "a gift code");
    const bool good = asked && codes.erase(asked->value("GiftCode", "")) > 0;
    const std::string gift = good ? R"([{"Id":7,"Count":500,"Time":0},{"Id":3,"Count":2,"Time":0}])" : "";
    const std::string content = Kw_Client::pack(gift);
    return {{"code", good ? 0 : 7},
            {"data", content},
            {"time", time},
            {"hash", Kw_Client::GetHashCode(content, time)}};
}

std::string GameServerStandIn::answer(std::string_view name, const std::string& body,
                                      std::string_view authorization) {
    constexpr int loginAgain = 1005;
    const auto action = std::ranges::find(actions, name, &Action::name);
    const auto request = platform::parseJson(body.empty() ? "{}" : body, name);
    if (action == std::end(actions) || !request) return Json{{"status", 404}}.dump();
    const bool known = authorization == platform::concat("Bearer token-", logins) && logins > 0;
    if (!known && name != "guestlogin") return Json{{"status", loginAgain}}.dump();
    Json answer = action->answer(*this, *request);
    answer.emplace("status", 200);
    return answer.dump();
}

namespace {

// In place of all web servers, as the stand-in "server".
const platform::OptionalStandIn server("server", [](bool on) {
    Kw_Client::developerUrl = on ? "https://game-server.test" : "";
    if (!on) return platform::HttpClient::replace(nullptr);
    auto client = std::make_unique<platform::HttpStandIn>("server");
    client->respond = [state = std::make_shared<GameServerStandIn>()](const platform::HttpRequest& request) {
        std::string authorization;
        for (const auto& [key, value] : request.headers)
            if (key == "Authorization") authorization = value;
        const std::string_view action = std::string_view(request.url).substr(request.url.rfind('/') + 1);
        return platform::HttpResponse{.status = 200,
                                      .body = state->answer(action, request.body, authorization)};
    };
    platform::HttpClient::replace(std::move(client));
});

}  // namespace

}  // namespace game

#endif
