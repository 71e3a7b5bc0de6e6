// Posts to web servers without holding up the game: requests run on a thread of their own, answers arrive on
// the main thread when its queue is pumped.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/services/service.h"
#include "platform/services/stand_in.h"

namespace platform {

struct HttpRequest {
    using Fields = std::vector<std::pair<std::string, std::string>>;

    // A form as browsers send it, and a JSON text.
    static HttpRequest form(std::string url, const Fields& fields);
    static HttpRequest json(std::string url, std::string text);

    std::string url;
    std::string body;
    Fields headers;
    double timeout = 0;  // seconds for the whole request; 0 for none
};

struct HttpResponse {
    int status = 0;  // as the server gave it; 0 when it gave none
    std::string body;
    std::string error;  // why there is no answer, empty when there is one

    bool ok() const { return error.empty() && status < 400; }
};

class HttpClient : public Service<HttpClient> {
  public:
    using Callback = std::function<void(const HttpResponse&)>;

    virtual ~HttpClient() = default;

    // `done` is called once on the main thread, never before this call returns, and not at all when the
    // client is replaced or the program ends first.
    virtual void send(HttpRequest request, Callback done) = 0;

    static std::unique_ptr<HttpClient> makeDefault();

  protected:
    // Hands an answer to the main thread; it is dropped when this client is gone by then.
    void deliver(Callback done, HttpResponse response);

  private:
    std::shared_ptr<const void> life_ = std::make_shared<int>();
};

// Takes the place of all servers in scripted runs and tests, as the stand-in "http" or another.
class HttpStandIn : public HttpClient {
  public:
    explicit HttpStandIn(std::string name = "http") : control(std::move(name)) {}
    void send(HttpRequest request, Callback done) override;

    StandInControl control;
    // The answer while all is well; an empty page with status 200 when not set.
    std::function<HttpResponse(const HttpRequest&)> respond;
};

}  // namespace platform
