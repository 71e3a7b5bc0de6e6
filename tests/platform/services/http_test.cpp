#include "platform/services/http.h"

#include <gmock/gmock.h>

#include <chrono>

#include "platform/base/clock.h"
#include "platform/base/main_thread_queue.h"
#include "tests/platform/web_server.h"

using namespace platform;
using testing::HasSubstr;

namespace {

std::string page(const std::string& status, const std::string& body, const std::string& header = "") {
    return "HTTP/1.1 " + status + "\r\nConnection: close\r\n" + header +
           "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

// Sends the request and pumps the queue as the frame loop does, until the answer is there.
HttpResponse answerTo(HttpClient& client, HttpRequest request) {
    std::optional<HttpResponse> answer;
    client.send(std::move(request), [&](const HttpResponse& response) { answer = response; });
    EXPECT_FALSE(answer);
    for (int i = 0; i < 5000 && !answer; ++i) {
        MainThreadQueue::shared().pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return answer.value_or(HttpResponse{.error = "the test waited in vain"});
}

}  // namespace

TEST(Http, PostsFormsAndJson) {
    WebServer echo([](const std::string& request) { return page("200 OK", request); });
    const auto client = HttpClient::makeDefault();

    const HttpResponse form =
        answerTo(*client, HttpRequest::form(echo.url + "/log", {{"json", "{\"a\": 1&2=ü}"}, {"b", ""}}));
    EXPECT_TRUE(form.ok()) << form.error;
    EXPECT_THAT(form.body, testing::StartsWith("POST /log HTTP"));
    EXPECT_THAT(form.body, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
    EXPECT_THAT(form.body, testing::EndsWith("\r\n\r\njson=%7B%22a%22%3A%201%262%3D%C3%BC%7D&b="));

    HttpRequest request = HttpRequest::json(echo.url, "{}");
    request.headers.emplace_back("Authorization", "Bearer t");
    const HttpResponse json = answerTo(*client, request);
    EXPECT_THAT(json.body, HasSubstr("Content-Type: application/json\r\n"));
    EXPECT_THAT(json.body, HasSubstr("Authorization: Bearer t\r\n"));
    EXPECT_THAT(json.body, testing::EndsWith("\r\n\r\n{}"));
}

TEST(Http, FailuresAreToldApart) {
    std::string url;
    WebServer server([&](const std::string& request) {
        if (request.starts_with("POST /missing")) return page("404 Not Found", "gone");
        if (request.starts_with("POST /endless")) return page("200 OK", std::string(9 << 20, 'x'));
        return page("302 Found", "", "Location: /again\r\n");
    });
    const auto client = HttpClient::makeDefault();

    const HttpResponse missing = answerTo(*client, {.url = server.url + "/missing"});
    EXPECT_FALSE(missing.ok());
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.body, "gone");
    EXPECT_EQ(missing.error, "");

    EXPECT_THAT(answerTo(*client, {.url = server.url}).error, HasSubstr("redirects"));
    EXPECT_NE(answerTo(*client, {.url = server.url + "/endless"}).error, "");
    EXPECT_NE(answerTo(*client, {.url = "http://127.0.0.1:1"}).error, "");
    EXPECT_NE(answerTo(*client, {.url = "file:///etc/hostname"}).error, "");
    EXPECT_NE(answerTo(*client, {.url = ""}).error, "");
}

TEST(Http, ASlowServerHoldsUpNobody) {
    WebServer server([](const std::string& request) {
        return request.starts_with("POST /slow") ? std::string() : page("200 OK", "quick");
    });
    auto client = HttpClient::makeDefault();
    bool answered = false;
    client->send({.url = server.url + "/slow"}, [&](const HttpResponse&) { answered = true; });
    EXPECT_EQ(answerTo(*client, {.url = server.url}).body, "quick");
    EXPECT_THAT(answerTo(*client, {.url = server.url + "/slow", .timeout = 0.05}).error,
                HasSubstr("timed out"));

    // Ending the client drops the request that still waits.
    client = nullptr;
    MainThreadQueue::shared().pump();
    EXPECT_FALSE(answered);
}

TEST(Http, StandInAnswersAsTold) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 1));
    HttpStandIn client;
    StandInControl* control = StandInControl::find("http");
    ASSERT_TRUE(control);
    client.respond = [](const HttpRequest& request) {
        return HttpResponse{.status = 200, .body = request.url};
    };
    EXPECT_EQ(answerTo(client, {.url = "x"}).body, "x");

    control->answer = StandInAnswer::fail;
    EXPECT_FALSE(answerTo(client, {.url = "x"}).ok());

    control->answer = StandInAnswer::hang;
    int answers = 0;
    client.send({.url = "x"}, [&](const HttpResponse&) { ++answers; });
    client.send({.url = "x", .timeout = 1}, [&](const HttpResponse& response) { answers += !response.ok(); });
    for (int frame = 0; frame < 120; ++frame) {
        EXPECT_EQ(answers, frame >= 60) << frame;
        Clock::shared().advanceFrame();
        MainThreadQueue::shared().pump();
    }
    Clock::shared().reset();
}

TEST(MainThreadQueue, RunsWhatWasThereBefore) {
    MainThreadQueue queue;
    std::string order;
    std::thread([&] {
        queue.post([&] {
            order += 'a';
            queue.post([&] { order += 'c'; });
        });
        queue.post([] { throw std::runtime_error("no such level"); });
        queue.post([&] { order += 'b'; });
    }).join();
    queue.pump();
    EXPECT_EQ(order, "ab");
    queue.pump();
    EXPECT_EQ(order, "abc");
}
