#include "game/online/game_server_stand_in.h"

#ifdef JEWELS_QA

#include <algorithm>

#include "engine/core/cipher.h"
#include "engine/core/text_codec.h"
#include "game/online/server_client.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/http.h"

namespace game {

namespace {

constexpr int crownLevels = 1, turtleRace = 17, kingCup = 28;  // live events that the server times

// All have a period of two days, one after the other. In even weeks one begins on Monday, as the calendar has
// it (content/tables/game/Switch.tsv).
constexpr double periodLength = 2 * 86400;
const platform::DateTime firstPeriod = platform::DateTime::of(2000, 1, 2);
int period() { return int(platform::Clock::shared().utc().secondsSince(firstPeriod) / periodLength) + 1; }
platform::DateTime periodEnd() { return firstPeriod.addSeconds(period() * periodLength); }

constexpr std::string_view names[] = {"Ada", "Linus", "Grace", "Alan", "Barbara", "Edsger", "Margaret"};

}  // namespace

const GameServerStandIn::Rivals GameServerStandIn::byStars{99, 350, 3.5f},
    GameServerStandIn::byCrowns{99, 60, 0.6f}, GameServerStandIn::inGroup{29, 30, 1},
    GameServerStandIn::inCup{29, 12, 0.5f};

int GameServerStandIn::Rivals::has(int rival) const { return std::max(best - int(step * float(rival)), 0); }

int GameServerStandIn::place(const Rivals& rivals, int own) {
    if (own == 0) return 0;
    int place = 1;
    while (place <= rivals.count && rivals.has(place - 1) >= own) ++place;
    return place;
}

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
         s.own().stars = request.value("StarCount", 0);
         return Json{{"code", 1}, {"star_rank", place(byStars, s.own().stars)}};
     }},
    {"setplayergameinfo",
     [](GameServerStandIn& s, const Json& request) {
         s.own().stars = request.value("StarCount", 0);
         return Json{{"code", 1},
                     {"star_rank", place(byStars, s.own().stars)},
                     {"crowngroup_rank", place(inGroup, s.own().crowns.won)}};
     }},
    {"setcrowncount",
     [](GameServerStandIn& s, const Json& request) {
         const int crowns = request.value("CrownCount", 0);
         s.endCrownPeriod();
         s.own().crowns = {period(), crowns};
         return Json{{"code", 1},
                     {"crown_rank", place(byCrowns, crowns)},
                     {"crowngroup_rank", place(inGroup, crowns)}};
     }},
    {"getstarranking",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", 1},
                     {"star_rank", place(byStars, s.own().stars)},
                     {"star_ranking", s.ranking(byStars, s.own().stars, "starCount")}};
     }},
    {"getcrownranking",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", 1},
                     {"crown_rank", place(byCrowns, s.own().crowns.won)},
                     {"crown_ranking", s.ranking(byCrowns, s.own().crowns.won, "crownCount")}};
     }},
    {"getcrownrankinggroup",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", 1},
                     {"crown_rank", place(inGroup, s.own().crowns.won)},
                     {"crown_ranking", s.ranking(inGroup, s.own().crowns.won, "crownCount")}};
     }},
    {"getcrownrankinggroupaward",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", std::exchange(s.own().crownsBefore, 0) > 0 ? 1 : 2}};
     }},
    {"getactivitydata",
     [](GameServerStandIn& s, const Json&) {
         const auto event = [](int id) {
             return Json{{"id", id},
                         {"isOpen", 1},
                         {"startTime", "2000/01/01 00:00:00"},
                         {"endTime", periodEnd().text()},
                         {"openIndex", period()}};
         };
         s.endCrownPeriod();
         return Json{{"code", 1},
                     {"activity_data", Json::array({event(crownLevels), event(turtleRace), event(kingCup)})},
                     {"lastCrownGroupRank", place(inGroup, s.own().crownsBefore)}};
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
         return Json{{"turtle_errcode", int(races)},
                     {"kingcup_errcode", 1},
                     {"kingcup_rank", place(inCup, guest.cup.won)}};
     }},
    {"getkingcupinfo",
     [](GameServerStandIn& s, const Json&) {
         const Standing& cup = s.own().cup;
         return Json{{"code", 0},
                     {"round", cup.won > 0 ? cup.round : period()},
                     {"count", cup.won},
                     {"rank", place(inCup, cup.won)}};
     }},
    {"getkingcupgroupinfo",
     [](GameServerStandIn& s, const Json&) {
         return Json{{"code", 0}, {"kingCupInfos", s.ranking(inCup, s.own().cup.won, "count")}};
     }},
    {"getkingcupaward",
     [](GameServerStandIn& s, const Json&) {
         if (s.own().cup.won == 0 || s.own().cup.round == period()) return Json{{"errcode", 1}};
         const int won = std::exchange(s.own().cup, {}).won;
         return Json{{"errcode", 0}, {"rank", place(inCup, won)}};
     }},
    {"exchangegiftpack", [](GameServerStandIn& s, const Json& request) { return s.exchange(request); }},
};

GameServerStandIn::Json GameServerStandIn::ranking(const Rivals& rivals, int own, std::string_view countKey) {
    const std::string key(countKey);
    Json players = Json::array();
    for (int rival = 0; rival < rivals.count; ++rival)
        players.push_back({{"nickname", names[size_t(rival) % std::size(names)]},
                           {"headicon", 43 + rival % 5},
                           {"headframe", 48},
                           {key, rivals.has(rival)}});
    if (const int at = place(rivals, own); at > 0)
        players.insert(players.begin() + (at - 1), Json{{"nickname", this->own().name}, {key, own}});
    return players;
}

void GameServerStandIn::endCrownPeriod() {
    if (own().crowns.round == period()) return;
    if (own().crowns.won > 0) own().crownsBefore = own().crowns.won;
    own().crowns = {};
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
                         {"nickname", lane == 0 ? own().name : std::string(names[lane])},
                         {"headicon", 43 + lane},
                         {"headframe", 48},
                         {"infoIndex", lane + 1},
                         {"rank", place}});
    }
    return lanes;
}

// Packed both ways. Each code is good for one player, who may not have heard the first answer.
GameServerStandIn::Json GameServerStandIn::exchange(const Json& request) {
    const std::string data = request.value("PackData", ""), time = request.value("PackTime", "");
    if (ServerClient::signatureOf(data, time) != request.value("PackHash", "")) return {{"status", 400}};
    const auto text = engine::Aes::decrypt(engine::TextCodec::gunzipText(data).value_or(""));
    const auto asked = platform::parseJson(text.value_or(""), "a gift code");
    const auto code = asked ? codes.find(asked->value("GiftCode", "")) : codes.end();
    const bool good = code != codes.end() && (code->second == -1 || code->second == guest_);
    if (good) code->second = guest_;
    const std::string gift = good ? R"([{"Id":7,"Count":500,"Time":0},{"Id":3,"Count":2,"Time":0}])" : "";
    const std::string content = ServerClient::pack(gift);
    return {{"code", good ? 0 : 7},
            {"data", content},
            {"time", time},
            {"hash", ServerClient::signatureOf(content, time)}};
}

std::string GameServerStandIn::answer(std::string_view name, const std::string& body,
                                      std::string_view authorization) {
    constexpr int loginAgain = 1005;
    if (name == "check") return "1";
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
    ServerClient::developerUrl = on ? "https://game-server.test" : "";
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
