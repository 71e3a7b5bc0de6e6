// Talks to the game's server: a JSON post for each action, and its answer. Builds without an address
// (api_service_url) have no server, and every question fails at once.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/singleton.h"
#include "platform/services/http.h"
#include "platform/storage/json.h"

namespace game {

class ServerClient : public engine::Singleton<ServerClient> {
  public:
    using Json = platform::Json;
    // The answer's own status, which is 200 when all is well; 0 and none for every failure.
    using WhenAnswered = std::function<void(int64_t status, const Json* answer)>;
    // What was packed in the answer; none when there was nothing, or it isn't from our server.
    enum Failure : int64_t { noConnection = 404, noAnswer = 405, notUnderstood = 406 };
    using WhenUnpacked = std::function<void(int64_t code, const std::string* content)>;

    // Secrets travel enciphered, or only within this machine.
    static bool hasServer();
    static std::string apiUrl();
    static inline std::string developerUrl;  // in place of the settings' address

    // Each is answered once, after this returns, whatever happens.
    void ask(std::string action, Json parameters, WhenAnswered done = nullptr);
    void askPacked(std::string action, Json parameters, WhenUnpacked done);

    // Whether the server can be reached at all.
    static void checkReachable(std::function<void(bool reachable)> done);

    // As a guest with the number that the server gave at the first time. There is one login at a time, and
    // whoever asks meanwhile waits for it.
    void logInAsGuest(std::function<void(bool loggedIn)> done);
    // And tells the server how the player looks to others.
    void connect();
    void sendPlayerInfo();

    // A body that only the server can read, signed; and the signature of both sides.
    static std::string signedBody(std::string_view contentJson);
    static std::string signatureOf(std::string_view packData, std::string_view time);
    static std::string pack(std::string_view text);

  private:
    struct Request {
        std::string action;
        Json parameters;
        WhenAnswered plain;
        WhenUnpacked packed;
        bool withToken = true;
        bool loggedInAgain = false;
    };
    using Pending = std::shared_ptr<Request>;

    void begin(const Pending& request);
    void send(const Pending& request);
    void received(const Pending& request, const platform::HttpResponse& response);
    static void fail(const Request& request, Failure reason);
    bool takeLogin(int64_t status, const Json* answer);

    std::vector<std::function<void(bool)>> waitingForLogin_;
};

}  // namespace game
