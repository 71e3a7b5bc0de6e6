#include "game/online/server_event_process.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/activity_data.h"
#include "game/online/kw_client.h"
#include "game/online/kw_get_info_from_s2c.h"
#include "game/online/kw_server_game_data.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game::ServerEventProcess {

using namespace Kw_GetInfoFromS2C;
using platform::Clock;

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
Kw_ServerGameData& server() { return Kw_ServerGameData::Instance(); }
const LoopLevelData& crowns() { return ActivityData::Instance().loopLevelData; }

// Testers don't appear in rankings.
int counted(int number) { return engine::GameConfig::Instance().isQA ? 0 : number; }

std::vector<Ranked> readRanking(const Json& answer, std::string_view list, std::string_view countKey,
                                size_t most) {
    std::vector<Ranked> ranking;
    const Json* players = GetObjList(list, answer);
    for (size_t i = 0; players && i < std::min(players->size(), most); ++i) {
        const Json& one = (*players)[i];
        Ranked& ranked = ranking.emplace_back();
        GetLongToInt(countKey, one, ranked.count);
        GetString("nickname", one, ranked.nickName);
        GetLongToInt("headicon", one, ranked.headIcon);
        GetLongToInt("headframe", one, ranked.headFrame);
    }
    return ranking;
}

// Other live events read their own part of it.
void readSchedule(const Json& answer) {
    constexpr int crownGroup = 1;
    const Json* events = GetObjList("activity_data", answer);
    for (size_t i = 0; events && i < events->size(); ++i) {
        const Json& event = (*events)[i];
        int id = 0, isOpen = 0;
        GetLongToInt("id", event, id);
        if (id != crownGroup) continue;
        GetLongToInt("isOpen", event, isOpen);
        GetDateTime("startTime", event, server().crownRankingStartTime);
        GetDateTime("endTime", event, server().crownRankingEndTime);
        GetLongToInt("maxLevel_new", event, server().minPlayCrownLevel);
        if (isOpen == 1 && crowns().crownCount > server().crownCount)
            SendCrownCountToServer(crowns().crownCount);
        bus().PushEvent("EVENT_UPDATE_ACTIVITY_ICON", engine::GameEnum::switchType::loopLevel);
    }
    GetLongToInt("lastCrownGroupRank", answer, server().lastCrownGroupRank);
}

constexpr size_t mostRanked = 1000, mostInGroup = 40;

// What an answer brings when its "code" is 1.
struct Action {
    std::string_view name;
    void (*store)(const Json& answer);
};
constexpr Action actions[] = {
    {"setplayergameinfo",
     [](const Json& a) {
         GetLongToInt("star_rank", a, server().starRank);
         GetLongToInt("crown_rank", a, server().crownRank);
         GetLongToInt("crown_count", a, server().crownCount);
         GetLongToInt("last_crown_rank", a, server().lastCrownGroupRank);
         GetLongToInt("crowngroup_rank", a, server().curCrownGroupRank);
     }},
    {"setcrowncount",
     [](const Json& a) {
         GetLongToInt("crown_rank", a, server().crownRank);
         GetLongToInt("crowngroup_rank", a, server().curCrownGroupRank);
     }},
    {"setstarcount", [](const Json& a) { GetLongToInt("star_rank", a, server().starRank); }},
    {"getstarranking",
     [](const Json& a) {
         GetLongToInt("star_rank", a, server().starRank);
         server().starRankings = readRanking(a, "star_ranking", "starCount", mostRanked);
     }},
    {"getcrownranking",
     [](const Json& a) {
         GetLongToInt("crown_rank", a, server().crownRank);
         server().crownRankings = readRanking(a, "crown_ranking", "crownCount", mostRanked);
     }},
    {"getcrownrankinggroup",
     [](const Json& a) {
         GetLongToInt("crown_rank", a, server().curCrownGroupRank);
         server().crownGroupRankings = readRanking(a, "crown_ranking", "crownCount", mostInGroup);
     }},
    {"getcrownrankinggroupaward", [](const Json&) {}},
    {"getactivitydata", readSchedule},
};

// `after` is called in any case.
void ask(std::string_view name, Json parameters, std::function<void()> after = nullptr) {
    const Action* action = std::ranges::find(actions, name, &Action::name);
    Kw_Client::Instance().SendInfoToServer(
        std::string(name), std::move(parameters),
        [action, after = std::move(after)](int64_t status, const Json* answer) {
            try {
                int code = 0;
                if (status == 200 && answer && GetLongToInt("code", *answer, code) && code == 1)
                    action->store(*answer);
            } catch (const std::exception& error) {
                platform::logWarning("The server's answer to ", action->name, ": ", error.what());
            }
            if (after) after();
        });
}

// An answer holds for a quarter of an hour, as long as the player's own number stays the same.
struct Ranking {
    std::string_view action;
    void (*complete)();
    int lastCount = -1;
    double lastTime = 0;

    bool request(int count, Json parameters) {
        constexpr double holds = 15 * 60;
        const double now = Clock::shared().realTime();
        if (count == lastCount && now < lastTime + holds) {
            complete();
            return false;
        }
        lastCount = count;
        lastTime = now;
        ask(action, std::move(parameters), complete);
        return true;
    }
};

Ranking starRanking{"getstarranking", [] { bus().PushEvent("EVENT_GET_STARRANKING_COMPLETE"); }};
Ranking crownRanking{"getcrownranking", [] { bus().PushEvent("EVENT_GET_CROWNRANKING_COMPLETE"); }};
Ranking crownGroup{"getcrownrankinggroup", [] { bus().PushEvent("EVENT_GET_CROWNGROUPRANKING_COMPLETE"); }};

}  // namespace

void RequestServerActivityData() { ask("getactivitydata", Json::object()); }

void SendGameInfoToServer() {
    static bool sent = false;
    if (!Kw_Client::hasServer() || std::exchange(sent, true)) return;
    ask("setplayergameinfo",
        {{"StarCount", counted(player().StarAllNumber())}, {"OpenLevel", int(player().openedLevel)}});
}

void SendStarCountToServer() {
    if (const int stars = player().StarAllNumber(); stars > 0)
        ask("setstarcount", {{"StarCount", counted(stars)}});
}

void SendCrownCountToServer(int count) {
    if (count == 0) return;
    server().crownCount = count;
    ask("setcrowncount", {{"CrownCount", counted(count)}, {"OpenIndex", int(crowns().curPoolIndex)}});
}

bool SendRequestStarRanking() { return starRanking.request(player().StarAllNumber(), Json::object()); }
bool SendRequestCrownRanking() { return crownRanking.request(crowns().crownCount, Json::object()); }
bool SendRequestCrownGroupRanking() {
    return crownGroup.request(crowns().crownCount, {{"OpenLevel", int(player().openedLevel)}});
}
void C2S_GetCrownGroupAward() { ask("getcrownrankinggroupaward", Json::object()); }

void ExchangeGiftPack(const std::string& giftCode) {
    Kw_Client::Instance().SendPackedToServer(
        "exchangegiftpack", {{"GiftCode", giftCode}}, [](int64_t code, const std::string* content) {
            bus().PushEvent("EVENT_EXCHANGE_GIFT_PACK_COMPLETE", int(code),
                            content ? *content : std::string());
        });
}

}  // namespace game::ServerEventProcess
