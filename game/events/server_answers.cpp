#include "game/events/server_answers.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/king_cup/king_cup_data.h"
#include "game/events/server_requests.h"
#include "game/events/turtle_race/turtle_data.h"
#include "game/home/map_memory.h"
#include "game/live/event_messages.h"
#include "game/live/live_event.h"
#include "game/online/server_fields.h"
#include "game/online/server_game_data.h"
#include "game/player/usage_reports.h"

namespace game {

using namespace ServerFields;
using engine::GameEnum::Feature;

namespace {

ServerGameData& server() { return ServerGameData::instance(); }
TurtleData& turtles() { return TurtleData::instance(); }
KingCupData& cup() { return KingCupData::instance(); }

int number(std::string_view key, const Json& answer, int missing = 0) {
    readInt(key, answer, missing);
    return missing;
}

std::vector<Ranked> readRanking(const Json& answer, std::string_view list, std::string_view countKey,
                                size_t most) {
    std::vector<Ranked> ranking;
    const Json* players = findList(list, answer);
    for (size_t i = 0; players && i < std::min(players->size(), most); ++i) {
        const Json& one = (*players)[i];
        Ranked& ranked = ranking.emplace_back();
        readInt(countKey, one, ranked.count);
        ranked.rank = number("rank", one, int(i) + 1);
        readText("nickname", one, ranked.nickName);
        readInt("headicon", one, ranked.headIcon);
        readInt("headframe", one, ranked.headFrame);
    }
    return ranking;
}

void readRace(const Json& answer) {
    if (findList("turule_race_info", answer))
        turtles().turtleRaceRankings =
            readRanking(answer, "turule_race_info", "levelCount", TurtleData::lanes);
}

ServerPeriod readTimes(const Json& event) {
    ServerPeriod times{.isOpen = number("isOpen", event) == 1, .openIndex = number("openIndex", event)};
    readDateTime("startTime", event, times.startDateTime);
    readDateTime("endTime", event, times.endDateTime);
    return times;
}

void readSchedule(const Json& answer) {
    constexpr int crownGroup = 1;
    const Json* events = findList("activity_data", answer);
    for (size_t i = 0; events && i < events->size(); ++i) {
        const Json& event = (*events)[i];
        const int id = number("id", event);
        const ServerPeriod times = readTimes(event);
        if (id == int(Feature::turtleRace)) {
            turtles().period = times;
            ServerRequests::askForTurtleRace();
        } else if (id == int(Feature::GoldenCupRace)) {
            cup().period = times;
            ServerRequests::askForKingCup();
        } else if (id == crownGroup) {
            server().crownPeriod = times;
            readInt("maxLevel_new", event, server().minPlayCrownLevel);
            CrownLevels::followServer();
            eventsChanged.sendLater();
        }
    }
    readInt("lastCrownGroupRank", answer, server().lastCrownGroupRank);
}

constexpr size_t mostRanked = 1000, mostInGroup = 40, mostInCup = 50;

struct Row {
    std::string_view question;
    void (*store)(const Json& answer);
    std::string_view result = "code";  // the member that says so; without one all are
    int good = 1;

    bool isGood(const Json& answer) const {
        const int missing = result == "errcode" ? 0 : -1;  // no error
        return result.empty() || number(result, answer, missing) == good;
    }
};

constexpr Row rows[] = {
    {"setplayergameinfo",
     [](const Json& a) {
         readInt("star_rank", a, server().starRank);
         readInt("crown_rank", a, server().crownRank);
         readInt("crown_count", a, server().crownCount);
         readInt("last_crown_rank", a, server().lastCrownGroupRank);
         readInt("crowngroup_rank", a, server().crownGroupRank);
     }},
    {"setcrowncount",
     [](const Json& a) {
         readInt("crown_rank", a, server().crownRank);
         readInt("crowngroup_rank", a, server().crownGroupRank);
     }},
    {"setstarcount", [](const Json& a) { readInt("star_rank", a, server().starRank); }},
    {"getstarranking",
     [](const Json& a) {
         readInt("star_rank", a, server().starRank);
         server().starRankings = readRanking(a, "star_ranking", "starCount", mostRanked);
     }},
    {"getcrownranking",
     [](const Json& a) {
         readInt("crown_rank", a, server().crownRank);
         server().crownRankings = readRanking(a, "crown_ranking", "crownCount", mostRanked);
     }},
    {"getcrownrankinggroup",
     [](const Json& a) {
         readInt("crown_rank", a, server().crownGroupRank);
         server().crownGroupRankings = readRanking(a, "crown_ranking", "crownCount", mostInGroup);
     }},
    {"getcrownrankinggroupaward", [](const Json&) { CrownLevels::takeGroupPrize(); }},
    {"getactivitydata", readSchedule},
    {"startturtlerace",
     [](const Json& a) {
         UsageReports::count(UsageReports::turtleRaceEntered);
         TurtleData::forgetShown();
         readRace(a);
         ServerRequests::askForTurtleRace();
     },
     "errcode"},
    {"getturtleraceinfo",
     [](const Json& a) {
         turtles().playerInRound = number("activity_index", a);
         if (number("errcode", a) == 1)
             readRace(a);
         else
             turtles().turtleRaceRankings.clear();  // he takes part in none
         turtleRaceCame.sendLater();
     },
     ""},
    {"getturtleraceaward",
     [](const Json& a) {
         turtles().takeAward(number("turtle_rank", a));
         ServerRequests::askForTurtleRace();
     },
     "errcode"},
    {"levelcomplete",
     [](const Json& a) {
         if (number("kingcup_errcode", a) == 1 && number("kingcup_rank", a) > 0)
             ++MapMemory::instance().eventGains[Feature::GoldenCupRace];
     },
     ""},
    {"getkingcupinfo",
     [](const Json& a) {
         cup().kingCupInfo = {number("round", a), number("count", a), number("rank", a)};
         cup().remindOfEnd();
     },
     "code", 0},
    {"getkingcupgroupinfo",
     [](const Json& a) { cup().group = readRanking(a, "kingCupInfos", "count", mostInCup); }, "code", 0},
    {"getkingcupaward",
     [](const Json& a) {
         cup().takeAward(number("rank", a));
         ServerRequests::requestEvents();
     },
     "errcode", 0},
};

}  // namespace

bool ServerAnswers::take(std::string_view question, const Json& answer) {
    const Row* row = std::ranges::find(rows, question, &Row::question);
    const bool good = row->isGood(answer);
    if (good) row->store(answer);
    return good;
}

}  // namespace game
