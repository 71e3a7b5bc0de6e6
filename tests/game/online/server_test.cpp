// The client of the game's server: what it sends, and what it makes of answers that can't be trusted.
#include <gmock/gmock.h>

#include "game/events/gift_codes.h"
#include "game/events/server_requests.h"
#include "game/online/game_server_stand_in.h"
#include "game/online/player_account.h"
#include "game/online/server_client.h"
#include "game/online/server_game_data.h"
#include "platform/base/main_thread_queue.h"
#include "tests/game/expected_errors.h"
#include "tests/game/started_game.h"
#include "tests/platform/web_server.h"

using namespace game;

class ServerClientTest : public StartedGame {
  protected:
    ServerClientTest() {
        PlayerAccount::instance().token.clear();
        auto client = std::make_unique<HttpStandIn>();
        client->respond = [this](const HttpRequest& request) {
            std::string authorization;
            for (const auto& [key, value] : request.headers)
                if (key == "Authorization") authorization = value;
            const std::string action = request.url.substr(request.url.rfind('/') + 1);
            sent += action + " ";
            if (forged.contains(action)) return forged[action];
            return HttpResponse{.status = 200, .body = server.answer(action, request.body, authorization)};
        };
        HttpClient::replace(std::move(client));
        ServerClient::developerUrl = "https://game-server.test";
    }
    ~ServerClientTest() override {
        ServerClient::developerUrl.clear();
        PlayerAccount::instance().token.clear();
    }
    // "200 with", or "0 without" an answer; empty for none at all.
    std::string ask(const std::string& action) {
        std::string heard;
        ServerClient::instance().ask(action, Json::object(), [&](int64_t status, const Json* answer) {
            heard += concat(status, answer ? " with" : " without");
        });
        for (int i = 0; i < 12; ++i) MainThreadQueue::shared().pump();
        return heard;
    }

    GameServerStandIn server;
    std::string sent;
    std::map<std::string, HttpResponse> forged;
};

TEST_F(ServerClientTest, LogsInOnceAndAgainWhenItHasToAndTellsEveryFailure) {
    const ExpectedErrors refusals("getstarranking");
    std::string heard;
    for (int i = 0; i < 3; ++i)
        ServerClient::instance().ask("getstarranking", Json::object(),
                                     [&](int64_t status, const Json*) { heard += concat(status, " "); });
    for (int i = 0; i < 6; ++i) MainThreadQueue::shared().pump();
    EXPECT_EQ(heard, "200 200 200 ");
    EXPECT_EQ(server.logins, 1);

    server.logins = 5;  // it has forgotten the player
    EXPECT_EQ(ask("getstarranking"), "200 with");
    EXPECT_EQ(server.logins, 6);

    const struct {
        HttpResponse answer;
        const char* heard;
    } cases[] = {
        {{.status = 200, .body = "<html>Welcome to our hotel</html>"}, "0 without"},
        {{.status = 200, .body = "[]"}, "0 without"},
        {{.status = 200}, "0 without"},
        {{.status = 500, .body = "{}"}, "0 without"},
        {{.error = "no connection"}, "0 without"},
        {{.status = 200, .body = R"({"status":"good"})"}, "0 without"},
        {{.status = 200, .body = R"({"status":1005})"}, "1005 with"},
    };
    for (const auto& row : cases) {
        forged["getstarranking"] = row.answer;
        EXPECT_EQ(ask("getstarranking"), row.heard) << row.answer.body;
    }
    PlayerAccount::instance().token.clear();
    forged["guestlogin"] = {.status = 200, .body = R"({"status":200})"};
    EXPECT_EQ(ask("getstarranking"), "0 without") << "a login without a token";

    for (const char* url : {"", "http://game-server.test", "http://localhost.evil.test"}) {
        ServerClient::developerUrl = url;
        sent.clear();
        EXPECT_EQ(ask("getstarranking"), "0 without") << url;
        EXPECT_EQ(sent, "") << url;
    }
}

TEST_F(ServerClientTest, KnowsWhetherTheServerCanBeReached) {
    const auto reaches = [](const char* url) {
        ServerClient::developerUrl = url;
        std::string heard;
        ServerClient::checkReachable([&](bool reachable) { heard += reachable ? "yes" : "no"; });
        for (int i = 0; i < 3; ++i) MainThreadQueue::shared().pump();
        return heard;
    };
    EXPECT_EQ(reaches("https://game-server.test"), "yes");
    EXPECT_EQ(reaches("http://game-server.test"), "no");
    for (const HttpResponse& answer :
         {HttpResponse{.status = 200, .body = "0"}, HttpResponse{.status = 500, .body = "1"},
          HttpResponse{.error = "no"}}) {
        forged["check"] = answer;
        EXPECT_EQ(reaches("https://game-server.test"), "no");
    }
}

TEST_F(ServerClientTest, TakesOnlySignedGifts) {
    std::string heard;
    const auto exchange = [&](const char* code) {
        heard.clear();
        ServerClient::instance().askPacked("exchangegiftpack", {{"GiftCode", code}},
                                           [&](int64_t status, const std::string* goods) {
                                               heard = concat(status, " ", goods ? *goods : "-");
                                           });
        for (int i = 0; i < 6; ++i) MainThreadQueue::shared().pump();
        return heard;
    };
    EXPECT_THAT(exchange("WELCOME"), testing::StartsWith("0 [{\"Id\":7"));
    EXPECT_EQ(exchange("WELCOM"), "7 -");
    const std::string data = ServerClient::pack("[{\"Id\":7,\"Count\":999999,\"Time\":0}]");
    forged["exchangegiftpack"] = {
        .status = 200,
        .body = Json{{"status", 200}, {"code", 0}, {"data", data}, {"time", "1"}, {"hash", "0123"}}.dump()};
    EXPECT_EQ(exchange("COINS500"), "0 -");
    forged["exchangegiftpack"] = {.status = 200, .body = Json{{"status", 200}, {"code", 0}}.dump()};
    EXPECT_EQ(exchange("COINS500"), "406 -");
}

TEST_F(ServerClientTest, ACodeForAGiftWaitsUntilItIsAnsweredAndBringsItOnce) {
    const auto scene = [] {
        GiftCodes::askAgain();
        for (int i = 0; i < 6; ++i) MainThreadQueue::shared().pump();
        return player().coins();
    };
    forged["exchangegiftpack"] = {.error = "no connection"};
    EXPECT_TRUE(GiftCodes::enter("WELCOME"));
    EXPECT_EQ(scene(), 0);
    forged.clear();
    EXPECT_EQ(scene(), 500);
    EXPECT_EQ(scene(), 500);
    EXPECT_FALSE(GiftCodes::enter(" welcome"));
    EXPECT_TRUE(GiftCodes::enter("nonsense"));
    EXPECT_EQ(scene(), 500);
    sent.clear();
    scene();
    EXPECT_EQ(sent, "") << "nothing waits";
}

TEST_F(ServerClientTest, RankingsHoldForAWhile) {
    const auto answered = [] {
        const bool sent = ServerRequests::requestStarRanking();
        for (int i = 0; i < 6; ++i) MainThreadQueue::shared().pump();
        return sent;
    };
    forged["getstarranking"] = {.error = "no connection"};
    EXPECT_TRUE(answered());
    forged.clear();
    EXPECT_TRUE(answered()) << "there was no answer that could hold";
    const auto& ranking = ServerGameData::instance().starRankings;
    ASSERT_GE(ranking.size(), 2u);
    EXPECT_EQ(ranking[0].nickName, "Ada");
    EXPECT_FALSE(ServerRequests::requestStarRanking());
}

TEST_F(ServerClientTest, SpeaksToARealServer) {
    WebServer web([this](const std::string& request) {
        const std::string action = request.substr(6, request.find(' ', 6) - 6);
        const size_t bearer = request.find("Bearer "), body = request.find("\r\n\r\n") + 4;
        const std::string text = server.answer(
            action, request.substr(body),
            bearer == request.npos ? "" : request.substr(bearer, request.find('\r', bearer) - bearer));
        return concat("HTTP/1.1 200 OK\r\nContent-Length: ", text.size(), "\r\n\r\n", text);
    });
    HttpClient::replace(nullptr);  // the real one
    ServerClient::developerUrl = web.url;
    std::string heard;
    ServerClient::instance().ask("getstarranking", Json::object(), [&](int64_t status, const Json* answer) {
        heard = concat(status, " ", answer ? answer->at("star_ranking").size() : 0);
    });
    for (int i = 0; i < 500 && heard.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        MainThreadQueue::shared().pump();
    }
    EXPECT_EQ(heard, "200 99");
    HttpClient::replace(nullptr);
}
