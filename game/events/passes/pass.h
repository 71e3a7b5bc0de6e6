// A pass: won levels bring things, and these open one node after the other, each with a prize for everybody
// and a better one for who has bought the pass. Seasons (season.cpp) and festivals (festivals.cpp) are such
// passes. Their window is pass_window.h.
#pragma once

#include <optional>
#include <string>

#include "engine/core/game_enum.h"
#include "engine/core/stored_value.h"
#include "game/events/passes/pass_table.h"
#include "game/player/usage_reports.h"

namespace game {

class Pass {
  public:
    using Feature = engine::GameEnum::Feature;
    using Goods = std::vector<engine::GoodsItem>;
    // In what they differ.
    struct Kind {
        Feature event;
        std::string key;                   // the names of its settings begin with it
        std::string product;               // in game/CashShop.tsv
        const PassInfo* (*info)();         // none in a build that lacks it
        std::string (*title)() = nullptr;  // else the event's name in game/Switch.tsv
        engine::GameEnum::GoodsSource source;
        UsageReports::Counter freeReward, payReward;
        // Texts: a prize is only for who has the pass, or not reached yet; the time is over.
        std::string_view lockedTip, farTip, overTip;
        std::string_view offer;         // the window that sells it
        bool firstPrizeOffers = false;  // so does a tap on its first prize, while that is locked
        std::string_view firstVisit;  // a setting, where the window introduces itself: for which pass it has
    };
    explicit Pass(Kind itsKind);
    static Pass& of(Feature event);
    // The season's is bought, and the season still on: no advertisements, and more lives.
    static bool hasSeason();
    static void updateExtraLives();  // whenever it may have been bought, or its season has ended

    const Kind kind;
    const PassInfo* info() const { return kind.info(); }
    std::string title() const;

    bool isVip() const { return vip_ == 1; }
    bool hasPaid() const;    // there are prizes for it: this build sells it, or the player has it
    bool isOver() const;     // by the clock
    bool isOffered() const;  // it can be bought now
    bool buy();              // it was paid for; false when the player had it
    void buyOnce();          // the same where none follows soon: after its time it gives its prizes at once
    int itemCount() const { return itemCount_; }
    bool hasEnoughItems() const;
    int collect(int items);  // answers how many it could take

    // What its window has shown: it plays from there to what is now.
    int displayItemCount() const { return displayItemCount_.value_or(itemCount_); }
    void displayAll() { displayItemCount_.reset(); }

    enum class PrizeState { normal, available, locked, got };
    // With so many things, fewer perhaps than there are.
    PrizeState stateOf(const PassNodeInfo& node, bool vip, int items) const;
    // The player's from now on, and once only: nothing when it isn't available.
    Goods take(const PassNodeInfo& node, bool vip);
    Goods takeOut(const PassNodeInfo& node, bool vip);  // whoever calls gives them, in the same frame
    int unclaimedAwardCount() const;

    // The time is over: begins anew, and gives the player what was reached and not taken.
    void giveLeft();
    // For a wrong clock (LiveEvent::Record::otherPeriod): whoever had paid for the last one and not for this
    // has that back, and this one waits until it is asked for. False when there is none.
    bool exchange(bool last);
    void reset();
    void forget();  // the last one, too
    bool isUsed() const;

  private:
    struct Keys {
        explicit Keys(const std::string& key);
        const std::string isVip, itemCount, awardState, vipAwardState, endedItemCount, other;
    } const keys_;
    engine::Stored<int> vip_, itemCount_;
    engine::Stored<int> endedItemCount_;  // of the last period, as long as no other has begun
    engine::Stored<std::string> awardState_, vipAwardState_;  // "0,1;2,1;": the nodes 0 and 2 were taken
    // Another period, as its settings were: the last one, if it was paid for, or the present one that waits.
    engine::Stored<std::string> other_;
    std::string putAside();
    std::optional<int> displayItemCount_;  // none when the window is up to date

    using Taken = std::vector<std::pair<int64_t, bool>>;  // by node
    Taken taken(bool vip) const;
    void noteTaken(const PassNodeInfo& node, bool vip);
    template <class Visit>
    void eachWaiting(Visit visit) const;
};

}  // namespace game
