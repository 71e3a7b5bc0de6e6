#include <set>

#include "engine/core/event_system.h"
#include "engine/core/game_config.h"
#include "engine/core/player.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/gift_codes.h"
#include "game/events/server_answers.h"
#include "game/events/server_requests.h"
#include "game/online/server_client.h"
#include "game/online/server_game_data.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game::ServerRequests {

using platform::Clock;
using platform::Json;

namespace {

engine::EventSystem& bus() { return engine::EventSystem::instance(); }
engine::Player& player() { return engine::Player::instance(); }
ServerGameData& server() { return ServerGameData::instance(); }
const LoopLevelData& crowns() { return LoopLevelData::instance(); }

// Testers don't appear in the rankings of players.
int counted(int number) {
    const bool tester = engine::GameConfig::instance().isQA && ServerClient::developerUrl.empty();
    return tester ? 0 : number;
}

// `after` is called in any case, and told whether the answer was a good one.
void ask(std::string_view name, Json parameters, std::function<void(bool good)> after = nullptr) {
    ServerClient::instance().ask(std::string(name), std::move(parameters),
                                 [name, after = std::move(after)](int64_t status, const Json* answer) {
                                     bool good = false;
                                     try {
                                         good = status == 200 && answer && ServerAnswers::take(name, *answer);
                                     } catch (const std::exception& error) {
                                         platform::logWarning("The server's answer to ", name, ": ",
                                                              error.what());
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
        if (!good) bus().send("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1");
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

Ranking starRanking{"getstarranking", [](bool good) { bus().send("EVENT_GET_STARRANKING_COMPLETE", good); }};
Ranking crownRanking{"getcrownranking",
                     [](bool good) { bus().send("EVENT_GET_CROWNRANKING_COMPLETE", good); }};
Ranking crownGroup{"getcrownrankinggroup",
                   [](bool good) { bus().send("EVENT_GET_CROWNGROUPRANKING_COMPLETE", good); }};

}  // namespace

void requestEvents() { ask("getactivitydata", Json::object()); }

void sendStarsAndLevel() {
    static bool sent = false;
    if (!ServerClient::hasServer() || std::exchange(sent, true)) return;
    ask("setplayergameinfo",
        {{"StarCount", counted(player().allStars())}, {"OpenLevel", int(player().openedLevel)}});
}

void sendStarCount() {
    if (const int stars = player().allStars(); stars > 0)
        ask("setstarcount", {{"StarCount", counted(stars)}});
}

void sendCrownCount(int count) {
    if (count == 0) return;
    server().crownCount = count;
    ask("setcrowncount", {{"CrownCount", counted(count)}, {"OpenIndex", int(crowns().openIndex)}});
}

bool requestStarRanking() { return starRanking.request(player().allStars(), Json::object()); }
bool requestCrownRanking() { return crownRanking.request(crowns().crownCount, Json::object()); }
bool requestCrownGroupRanking() {
    return crownGroup.request(crowns().crownCount, {{"OpenLevel", int(player().openedLevel)}});
}
void askCrownGroupAward() { askForPlayer("getcrownrankinggroupaward"); }

void startTurtleRace() { askForPlayer("startturtlerace", {{"OpenLevel", int(player().openedLevel)}}); }
void askForTurtleRace() { ask("getturtleraceinfo", Json::object()); }
void claimTurtleRaceAward() { askForPlayer("getturtleraceaward"); }

void askForKingCup() { ask("getkingcupinfo", Json::object()); }
void askForKingCupGroup() {
    ask("getkingcupgroupinfo", Json::object(),
        [](bool good) { bus().send("EVENT_GET_KINGCUPRANKING_COMPLETE", good); });
}
void claimKingCupAward() { askForPlayer("getkingcupaward"); }

void sendWonLevel(int levelID, bool turtleRaceDisable, bool kingCupEnable) {
    ask("levelcomplete", {{"levelID", levelID},
                          {"TurtleRaceDisable", int(turtleRaceDisable)},
                          {"KingCupEnable", int(kingCupEnable)}});
}

void redeemGiftCode(const std::string& giftCode) {
    ServerClient::instance().askPacked("exchangegiftpack", {{"GiftCode", giftCode}},
                                       [giftCode](int64_t code, const std::string* content) {
                                           const std::string goods = content ? *content : std::string();
                                           GiftCodes::answered(giftCode, code, goods);
                                           bus().send("EVENT_EXCHANGE_GIFT_PACK_COMPLETE", int(code), goods);
                                       });
}

}  // namespace game::ServerRequests
