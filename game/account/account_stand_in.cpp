// A social network and a database in the cloud for developers. The database is a file; delete the other files
// of the player to try a new device.
#ifdef JEWELS_QA

#include "game/account/cloud_progress.h"
#include "game/account/login_service.h"
#include "platform/services/stand_in.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace game {

namespace {

using platform::Json;
using platform::StandInAnswer;

class LoginStandIn : public LoginService {
  public:
    LoginStandIn() { current = this; }
    ~LoginStandIn() override { current = nullptr; }

    void login(bool, std::function<void(std::optional<CloudUser>)> done) override {
        control_.reply([done = std::move(done)](bool ok) {
            done(ok ? std::optional(CloudUser{"social-1", "cloud-1", "Tester"}) : std::nullopt);
        });
    }
    void logout() override {}

  private:
    platform::StandInControl control_{"login"};
};

class DatabaseStandIn : public CloudDatabase {
  public:
    DatabaseStandIn() { current = this; }
    ~DatabaseStandIn() override { current = nullptr; }

    void write(const std::string& path, const std::string& json) override {
        if (control_.answer == StandInAnswer::fail || control_.answer == StandInAnswer::hang) return;
        Json data = stored();
        data[platform::Json::json_pointer("/" + path)] = Json::parse(json);
        platform::Files::shared().writeUserFile(file, data.dump());
    }
    void read(const std::string& path, Read done) override {
        control_.reply([path, done = std::move(done)](bool ok) {
            if (!ok) return done(Answer::failed, "");
            const Json data = stored();
            const platform::Json::json_pointer place("/" + path);
            data.contains(place) ? done(Answer::record, data[place].dump()) : done(Answer::nothing, "");
        });
    }

  private:
    static constexpr std::string_view file = "CloudDatabase.json";
    static Json stored() {
        const platform::Files& files = platform::Files::shared();
        const auto text = files.hasUserFile(file) ? files.readUserFile(file) : std::nullopt;
        return text ? platform::parseJson(*text, file).value_or(Json::object()) : Json::object();
    }

    platform::StandInControl control_{"database"};
};

template <class T>
void use(bool on) {
    static std::unique_ptr<T> service;
    service.reset();
    if (on) service = std::make_unique<T>();
}
const platform::OptionalStandIn services[] = {{"login", &use<LoginStandIn>},
                                              {"database", &use<DatabaseStandIn>}};

}  // namespace

}  // namespace game

#endif
