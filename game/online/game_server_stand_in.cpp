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

namespace {

constexpr int turtleRace = 17, kingCup = 28;  // live events that the server times

// Both have a period of two days, one after the other.
constexpr double periodLength = 2 * 86400;
const platform::DateTime firstPeriod = platform::DateTime::of(2000, 1, 1);
int period() { return int(platform::Clock::shared().utc().secondsSince(firstPeriod) / periodLength) + 1; }
platform::DateTime periodEnd() { return firstPeriod.addSeconds(period() * periodLength); }

constexpr std::string_view rivals[] = {"Ada", "Linus", "Grace", "Alan", "Barbara", "Edsger", "Margaret"};
// So many levels the rivals in the King's Cup have won, the best first.
int wonByRival(int rival) { return std::max(12 - rival / 2, 0); }
constexpr int cupRivals = 29;

}  // namespace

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
         const auto event = [](int id) {
             return Json{{"id", id},
                         {"isOpen", 1},
                         {"startTime", "2000/01/01 00:00:00"},
                         {"endTime", periodEnd().text()},
                         {"openIndex", period()}};
         };
         return Json{{"code", 1}, {"activity_data", Json::array({event(turtleRace), event(kingCup)})}};
     }},
    {"startturtlerace",
     [](GameServerStandIn& s, const Json&) {
         s.own().race = {.round = period()};
         return Json{{"errcode", 1}, {"turule_race_info", s.turtles()}};
     }},
    {"getturtleraceinfo",
     [](GameServerStandIn& s, const Json&) {
         constexpr int takesPartInNone = 4;
         const int round = s.own().race.round;
         if (round == 0) return Json{{"errcode", takesPartInNone}};
         return Json{{"errcode", 1}, {"activity_index", round}, {"turule_race_info", s.turtles()}};
     }},
    {"getturtleraceaward",
     [](GameServerStandIn& s, const Json&) {
         if (s.own().race.round == 0) return Json{{"errcode", 2}};
         const Json place = s.turtles()[0]["rank"];
         s.own().race = {};
         return Json{{"errcode", 1}, {"turtle_rank", place}};
     }},
    {"levelcomplete",
     [](GameServerStandIn& s, const Json& request) {
         Guest& guest = s.own();
         const bool races = guest.race.round == period() && request.value("TurtleRaceDisable", 1) == 0;
         const bool ranked = request.value("KingCupEnable", 0) == 1;
         if (races) ++guest.race.won;
         if (ranked && guest.cup.won == 0) guest.cup.round = period();
         if (ranked && guest.cup.round == period()) ++guest.cup.won;
         return Json{{"turtle_errcode", int(races)}, {"kingcup_errcode", 1}, {"kingcup_rank", s.cupPlace()}};
     }},
    {"getkingcupinfo",
     [](GameServerStandIn& s, const Json&) {
         const Standing& cup = s.own().cup;
         return Json{{"code", 0},
                     {"round", cup.won > 0 ? cup.round : period()},
                     {"count", cup.won},
                     {"rank", s.cupPlace()}};
     }},
    {"getkingcupgroupinfo",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", 0}, {"kingCupInfos", s.cupGroup()}};
     }},
    {"getkingcupaward",
     [](GameServerStandIn& s, const Json&) {
         if (s.own().cup.won == 0 || s.own().cup.round == period()) return Json{{"errcode", 1}};
         const int place = s.cupPlace();
         s.own().cup = {};
         return Json{{"errcode", 0}, {"rank", place}};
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

// The rivals go on whenever the player wins a level, the first of them a little faster than he does.
GameServerStandIn::Json GameServerStandIn::turtles() {
    constexpr int pace[] = {10, 11, 8, 6, 4}, finish = 15;  // tenths of a level; the player first
    Json lanes = Json::array();
    for (int lane = 0; lane < int(std::size(pace)); ++lane) {
        int place = lane + 1;
        if (own().race.won > 0)
            place = 1 + int(std::ranges::count_if(pace, [&](int other) { return other > pace[lane]; }));
        lanes.push_back({{"levelCount", std::min(own().race.won * pace[lane] / 10, finish)},
                         {"nickname", lane == 0 ? own().name : std::string(rivals[lane])},
                         {"headicon", 43 + lane},
                         {"headframe", 48},
                         {"infoIndex", lane + 1},
                         {"rank", place}});
    }
    return lanes;
}

int GameServerStandIn::cupPlace() {
    if (own().cup.won == 0) return 0;
    int place = 1;
    while (place <= cupRivals && wonByRival(place - 1) >= own().cup.won) ++place;
    return place;
}

GameServerStandIn::Json GameServerStandIn::cupGroup() {
    Json group = Json::array();
    for (int rival = 0; rival < cupRivals; ++rival)
        group.push_back({{"nickname", rivals[size_t(rival) % std::size(rivals)]},
                         {"headicon", 43 + rival % 5},
                         {"headframe", 48},
                         {"count", wonByRival(rival)}});
    if (const int place = cupPlace(); place > 0)
        group.insert(group.begin() + (place - 1), Json{{"nickname", own().name}, {"count", own().cup.won}});
    return group;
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
