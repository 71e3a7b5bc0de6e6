#include "game/online/web_log.h"

#include <gmock/gmock.h>

#include "engine/core/game_config.h"
#include "game/online/server_client.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/http.h"
#include "platform/services/scripted_device.h"
#include "tests/platform/world_fixture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class WebLogTest : public WorldTest {
  protected:
    WebLogTest() {
        engine::GameConfig::instance().isQA = false;
        ServerClient::developerUrl = "https://example.com/api";
        auto device = std::make_unique<ScriptedDevice>();
        this->device = device.get();
        Device::replace(std::move(device));
        auto http = std::make_unique<HttpStandIn>();
        server = &http->control;
        http->respond = [this](const HttpRequest& request) {
            EXPECT_EQ(request.url, "https://example.com/api/log");
            posts.push_back(request.body);
            return HttpResponse{.status = status};
        };
        HttpClient::replace(std::move(http));
    }
    ~WebLogTest() override {
        HttpClient::replace(nullptr);
        Device::replace(nullptr);
        ServerClient::developerUrl.clear();
        engine::GameConfig::instance().isQA = true;
    }

    // How many posts reached the server.
    int send(int number, bool withWaiting = true) {
        posts.clear();
        webLog.report({{"message", "Level"}, {"number", number}}, withWaiting);
        MainThreadQueue::shared().pump();
        return int(posts.size());
    }

    WebLog webLog;
    ScriptedDevice* device;
    StandInControl* server;
    int status = 200;
    std::vector<std::string> posts;
};

TEST_F(WebLogTest, WhatCantBeSentGoesOutLater) {
    EXPECT_EQ(send(1), 1);
    EXPECT_THAT(posts[0], HasSubstr("%22id%22%3A%22scripted%22%2C%22platform%22%3A%2220001%22"));
    EXPECT_EQ(send(1), 0) << "the same again";

    device->network.answer = StandInAnswer::fail;
    for (int i = 2; i < 16; ++i) EXPECT_EQ(send(i), 0);
    EXPECT_EQ(webLog.waiting(), 14);
    device->network.answer = StandInAnswer::ok;
    EXPECT_EQ(send(20, false), 1) << "by itself";
    status = 500;
    EXPECT_EQ(send(21), 11) << "some at a time";
    EXPECT_EQ(webLog.waiting(), 15) << "the server refused them";
    EXPECT_EQ(send(21), 0) << "it waits already";
    status = 200;
    EXPECT_EQ(send(22), 11);
    EXPECT_EQ(webLog.waiting(), 5);
    EXPECT_EQ(send(23), 6);
    EXPECT_EQ(webLog.waiting(), 0);

    engine::GameConfig::instance().isQA = true;
    EXPECT_EQ(send(24), 0);
}

TEST_F(WebLogTest, APlayerWithoutNetworkFillsNoMemory) {
    device->network.answer = StandInAnswer::fail;
    for (int i = 0; i < 1000; ++i) send(i);
    EXPECT_EQ(webLog.waiting(), 500);
}

TEST_F(WebLogTest, NothingIsSentTwiceWhileItIsUnderWay) {
    server->answer = StandInAnswer::fail;
    send(1);
    server->answer = StandInAnswer::ok;
    webLog.report({{"number", 2}});
    webLog.report({{"number", 3}});
    MainThreadQueue::shared().pump();
    EXPECT_EQ(posts.size(), 3u);
    EXPECT_EQ(webLog.waiting(), 0);
}

}  // namespace
}  // namespace game
