// A store for developers: everything is paid for at once, and nobody's money is taken. Its orders are in a
// file of its own, as a real one keeps them elsewhere.
#ifdef JEWELS_QA

#include "game/shop/store.h"
#include "platform/base/clock.h"
#include "platform/services/stand_in.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace game {

namespace {

using platform::Json;
using platform::StandInAnswer;
using platform::StandInControl;

constexpr std::string_view ordersFile = "StoreOrders.json";

class StoreStandIn : public Store {
  public:
    StoreStandIn() { current = this; }
    ~StoreStandIn() override { current = nullptr; }

    void products(std::vector<std::string>, std::function<void(bool)> done) override {
        tell(std::move(done));
    }

    void openOrders(std::function<void(const std::vector<StoreOrder>&)> done) override {
        tell([done = std::move(done)](bool ok) {
            std::vector<StoreOrder> open;
            if (ok)
                for (const Json& order : read()) open.push_back(orderOf(order));
            done(open);
        });
    }

    // One that is "late" is paid later, whether the program still runs or not.
    void buy(std::string product, std::function<void(Answer, const StoreOrder&)> done) override {
        if (control_.answer == StandInAnswer::hang) return;
        if (control_.answer == StandInAnswer::fail)
            return control_.reply([done = std::move(done)](bool) { done(Answer::failed, {}); });
        Json orders = read();
        for (const Json& order : orders)
            if (order.at("product") == product)
                return control_.later(0, [done = std::move(done)] { done(Answer::alreadyOwned, {}); });
        const bool late = control_.answer == StandInAnswer::late;
        const int64_t now = platform::Clock::shared().utc().unixMilliseconds();
        const std::string id = std::to_string(now) + "-" + std::to_string(orders.size());
        const Json order = {{"id", id},
                            {"product", std::move(product)},
                            {"paid", now + (late ? int64_t(StandInControl::lateness * 1000) : 0)}};
        orders.push_back(order);
        platform::Files::shared().writeUserFile(ordersFile, orders.dump());
        const auto answer = [order, done = std::move(done)] { done(Answer::order, orderOf(order)); };
        control_.later(0, answer);
        if (late) control_.later(StandInControl::lateness + 1, answer);
        if (control_.answer == StandInAnswer::twice) control_.later(0, answer);
    }

    void consume(std::string token) override {
        if (control_.answer == StandInAnswer::hang || control_.answer == StandInAnswer::fail) return;
        Json left = Json::array();
        for (const Json& order : read())
            if (order.at("id") != token) left.push_back(order);
        platform::Files::shared().writeUserFile(ordersFile, left.dump());
    }

  private:
    // What only the way to the money is late for comes at once.
    void tell(std::function<void(bool)> done) const {
        if (control_.answer == StandInAnswer::late)
            control_.later(0, [done = std::move(done)] { done(true); });
        else
            control_.reply(std::move(done));
    }

    static Json read() {
        const platform::Files& files = platform::Files::shared();
        const auto text = files.hasUserFile(ordersFile) ? files.readUserFile(ordersFile) : std::nullopt;
        const auto orders = text ? platform::parseJson(*text, ordersFile) : std::nullopt;
        return orders && orders->is_array() ? *orders : Json::array();
    }

    static StoreOrder orderOf(const Json& order) {
        const std::string id = order.at("id");
        const bool paid = order.at("paid") <= platform::Clock::shared().utc().unixMilliseconds();
        return {.id = id, .token = id, .product = order.at("product"), .paid = paid};
    }

    StandInControl control_{"store"};
};

const platform::OptionalStandIn store("store", [](bool on) {
    static std::unique_ptr<StoreStandIn> store;
    store.reset();
    if (on) store = std::make_unique<StoreStandIn>();
});

}  // namespace

}  // namespace game

#endif
