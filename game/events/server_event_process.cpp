#include "game/events/server_event_process.h"

#include <set>

#include "engine/core/event_system.h"
#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/gift_codes.h"
#include "game/events/server_answers.h"
#include "game/online/kw_client.h"
#include "game/online/kw_server_game_data.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game::ServerEventProcess {

using platform::Clock;
using platform::Json;

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
Kw_ServerGameData& server() { return Kw_ServerGameData::Instance(); }
const LoopLevelData& crowns() { return LoopLevelData::Instance(); }

// Testers don't appear in the rankings of players.
int counted(int number) {
    const bool tester = engine::GameConfig::Instance().isQA && Kw_Client::developerUrl.empty();
    return tester ? 0 : number;
}

// `after` is called in any case, and told whether the answer was a good one.
void ask(std::string_view name, Json parameters, std::function<void(bool good)> after = nullptr) {
    Kw_Client::Instance().SendInfoToServer(
        std::string(name), std::move(parameters),
        [name, after = std::move(after)](int64_t status, const Json* answer) {
            bool good = false;
            try {
                good = status == 200 && answer && ServerAnswers::take(name, *answer);
            } catch (const std::exception& error) {
                platform::logWarning("The server's answer to ", name, ": ", error.what());
            }
            if (after) after(good);
        });
}

// What the player has pressed a button for: it goes out once until the answer, and he hears of a failure.
void askForPlayer(std::string_view name, Json parameters = Json::object()) {
    static std::set<std::string_view> asked;
    if (!asked.insert(name).second) return;
    ask(name, std::move(parameters), [name](bool good) {
        asked.erase(name);
        if (!good) bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1");
    });
}

// A good answer holds for a quarter of an hour, as long as the player's own number stays the same.
struct Ranking {
    std::string_view action;
    void (*complete)(bool good);
    int lastCount = -1;
    double lastTime = 0;

    bool request(int count, Json parameters) {
        constexpr double holds = 15 * 60;
        const double now = Clock::shared().realTime();
        if (count == lastCount && now < lastTime + holds) {
            complete(true);
            return false;
        }
        lastCount = count;
        lastTime = now;
        ask(action, std::move(parameters), [this](bool good) {
            if (!good) lastTime = -holds;
            complete(good);
        });
        return true;
    }
};

Ranking starRanking{"getstarranking", [](bool good) { bus().PushEvent("EVENT_GET_STARRANKING_COMPLETE", good); }};
Ranking crownRanking{"getcrownranking", [](bool good) { bus().PushEvent("EVENT_GET_CROWNRANKING_COMPLETE", good); }};
Ranking crownGroup{"getcrownrankinggroup", [](bool good) { bus().PushEvent("EVENT_GET_CROWNGROUPRANKING_COMPLETE", good); }};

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
    ask("setcrowncount", {{"CrownCount", counted(count)}, {"OpenIndex", int(crowns().openIndex)}});
}

bool SendRequestStarRanking() { return starRanking.request(player().StarAllNumber(), Json::object()); }
bool SendRequestCrownRanking() { return crownRanking.request(crowns().crownCount, Json::object()); }
bool SendRequestCrownGroupRanking() {
    return crownGroup.request(crowns().crownCount, {{"OpenLevel", int(player().openedLevel)}});
}
void C2S_GetCrownGroupAward() { askForPlayer("getcrownrankinggroupaward"); }

void SendTurtleContestRanking() {
    askForPlayer("startturtlerace", {{"OpenLevel", int(player().openedLevel)}});
}
void GetTurtleContestRanking() { ask("getturtleraceinfo", Json::object()); }
void SendClaimTurtleContestRewardsProgress() { askForPlayer("getturtleraceaward"); }

void GetKingCupActivityInfo() { ask("getkingcupinfo", Json::object()); }
void GetKingCupGroupInfo() {
    ask("getkingcupgroupinfo", Json::object(),
        [](bool good) { bus().PushEvent("EVENT_GET_KINGCUPRANKING_COMPLETE", good); });
}
void GetKingCupAward() { askForPlayer("getkingcupaward"); }

void SendTurtleContestProgress(int levelID, bool turtleRaceDisable, bool kingCupEnable) {
    ask("levelcomplete", {{"levelID", levelID},
                          {"TurtleRaceDisable", int(turtleRaceDisable)},
                          {"KingCupEnable", int(kingCupEnable)}});
}

void ExchangeGiftPack(const std::string& giftCode) {
    Kw_Client::Instance().SendPackedToServer(
        "exchangegiftpack", {{"GiftCode", giftCode}}, [giftCode](int64_t code, const std::string* content) {
            const std::string goods = content ? *content : std::string();
            GiftCodes::answered(giftCode, code, goods);
            bus().PushEvent("EVENT_EXCHANGE_GIFT_PACK_COMPLETE", int(code), goods);
        });
}

}  // namespace game::ServerEventProcess
