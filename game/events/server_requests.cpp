#include "game/events/server_requests.h"

#include <set>

#include "engine/core/feature.h"
#include "engine/core/game_config.h"
#include "engine/core/stored_value.h"
#include "game/events/crown_levels/crown_level_data.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/gift_codes.h"
#include "game/events/king_cup/king_cup_data.h"
#include "game/events/server_answers.h"
#include "game/events/turtle_race/turtle_data.h"
#include "game/online/server_client.h"
#include "game/online/server_game_data.h"
#include "game/player/player.h"
#include "game/ui/message_window.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game::ServerRequests {

using platform::Clock;
using platform::Json;

namespace {

Player& player() { return Player::instance(); }
ServerGameData& server() { return ServerGameData::instance(); }
const CrownLevelData& crowns() { return CrownLevelData::instance(); }

// Testers don't appear in the rankings of players.
int counted(int number) {
    const bool tester = engine::GameConfig::instance().isQA && ServerClient::developerUrl.empty();
    return tester ? 0 : number;
}

enum class Reply { none, refused, good };

// `after` is called in any case.
void ask(std::string_view name, Json parameters, std::function<void(Reply)> after = nullptr) {
    ServerClient::instance().ask(
        std::string(name), std::move(parameters),
        [name, after = std::move(after)](int64_t status, const Json* answer) {
            Reply reply = Reply::none;
            try {
                if (status == 200 && answer)
                    reply = ServerAnswers::take(name, *answer) ? Reply::good : Reply::refused;
            } catch (const std::exception& error) {
                platform::logWarning("The server's answer to ", name, ": ", error.what());
            }
            if (after) after(reply);
        });
}

void tellOfFailure() { MessageWindow::open("IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1"); }

// What the player has pressed a button for: it goes out once until the answer, and he hears of a failure.
void askForPlayer(std::string_view name, Json parameters = Json::object()) {
    static std::set<std::string_view> asked;
    if (!asked.insert(name).second) return;
    ask(name, std::move(parameters), [name](Reply reply) {
        asked.erase(name);
        if (reply != Reply::good) tellOfFailure();
    });
}

// The prize of a race, which the server gives once. When its answer is lost, the claim is repeated until
// there is one, and "taken already" brings the prize as well.
struct Claim {
    engine::GameEnum::Feature event;
    std::string_view action;
    int (*place)();
    void (*pay)(int place);
    engine::Stored<int> unanswered;  // the place that was claimed; 0 for none
    bool asked = false, pressed = false;

    void send(bool byPlayer) {
        if (std::exchange(asked, true)) return;
        pressed = byPlayer;
        const int before = unanswered;
        if (before == 0) unanswered = place();
        ask(action, Json::object(), [this, byPlayer, before](Reply reply) {
            asked = false;
            if (reply != Reply::none) unanswered.reset();
            if (reply == Reply::refused && before > 0)
                pay(before);
            else if (reply != Reply::good && byPlayer)
                tellOfFailure();
            pressed = false;
        });
    }
};

Claim turtleClaim{engine::GameEnum::Feature::turtleRace, "getturtleraceaward",
                  [] {
                      const auto& ranking = TurtleData::instance().turtleRaceRankings;
                      return ranking.empty() ? 0 : ranking.front().rank;
                  },
                  [](int place) { TurtleData::instance().takeAward(place); },
                  engine::Stored<int>{"turtle_place_claimed"}};
Claim cupClaim{engine::GameEnum::Feature::GoldenCupRace, "getkingcupaward",
               [] { return KingCupData::instance().kingCupInfo.rank; },
               [](int place) { KingCupData::instance().takeAward(place); },
               engine::Stored<int>{"king_cup_place_claimed"}};
Claim crownClaim{engine::GameEnum::Feature::loopLevel, "getcrownrankinggroupaward",
                 [] { return server().lastCrownGroupRank; },
                 [](int place) {
                     server().lastCrownGroupRank = place;
                     CrownLevels::takeGroupPrize();
                 },
                 engine::Stored<int>{"crown_place_claimed"}};
Claim* const claims[] = {&turtleClaim, &cupClaim, &crownClaim};

// A good answer holds for a quarter of an hour, as long as the player's own number stays the same.
struct Ranking {
    std::string_view action;
    const engine::Message<bool>& came;
    int lastCount = -1;
    double lastTime = 0;

    bool request(int count, Json parameters) {
        constexpr double holds = 15 * 60;
        const double now = Clock::shared().realTime();
        if (count == lastCount && now < lastTime + holds) {
            came.sendLater(true);
            return false;
        }
        lastCount = count;
        lastTime = now;
        ask(action, std::move(parameters), [this](Reply reply) {
            if (reply != Reply::good) lastTime = -holds;
            came.sendLater(reply == Reply::good);
        });
        return true;
    }
};

Ranking starRanking{"getstarranking", starRankingCame};
Ranking crownRanking{"getcrownranking", crownRankingCame};
Ranking crownGroup{"getcrownrankinggroup", crownGroupCame};

}  // namespace

bool hasPressedClaim(engine::GameEnum::Feature event) {
    return std::ranges::any_of(claims, [&](const Claim* c) { return c->event == event && c->pressed; });
}

void requestEvents() {
    for (Claim* claim : claims)
        if (claim->unanswered > 0) claim->send(false);
    ask("getactivitydata", Json::object());
}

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
void askCrownGroupAward() { crownClaim.send(true); }

void startTurtleRace() { askForPlayer("startturtlerace", {{"OpenLevel", int(player().openedLevel)}}); }
void askForTurtleRace() { ask("getturtleraceinfo", Json::object()); }
void claimTurtleRaceAward() { turtleClaim.send(true); }

void askForKingCup() { ask("getkingcupinfo", Json::object()); }
void askForKingCupGroup() {
    ask("getkingcupgroupinfo", Json::object(),
        [](Reply reply) { kingCupCame.sendLater(reply == Reply::good); });
}
void claimKingCupAward() { cupClaim.send(true); }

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
                                           giftCodeAnswered.sendLater(int(code), goods);
                                       });
}

}  // namespace game::ServerRequests
