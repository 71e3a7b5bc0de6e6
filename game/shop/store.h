// The door to the store in which goods cost money. The released game has none, so `current` is empty, and
// windows hide what can't be bought. The adapter of a real store checks the signatures of its receipts: an
// order that it hands on counts. Purchaser is the only one who calls it.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

struct StoreOrder {
    std::string id;       // may be empty
    std::string token;    // what the store knows it by
    std::string product;  // the program's own name, a dot, the product's word
    bool paid = false;    // or the player has yet to, at a counter somewhere
};

class Store {
  public:
    static inline Store* current = nullptr;
    virtual ~Store() = default;

    enum class Answer { order, alreadyOwned, failed };

    // All answers arrive on the main thread, never before the call returns, and perhaps never.
    // What the program sells; true when the store has them all.
    virtual void products(std::vector<std::string> ids, std::function<void(bool known)> done) = 0;
    // Those that weren't consumed yet.
    virtual void openOrders(std::function<void(const std::vector<StoreOrder>&)> done) = 0;
    // An order that is paid later, or told twice, is answered more than once.
    virtual void buy(std::string product, std::function<void(Answer, const StoreOrder&)> done) = 0;
    // The goods have arrived: the order is closed, and the product can be bought again.
    virtual void consume(std::string token) = 0;
};

}  // namespace game
