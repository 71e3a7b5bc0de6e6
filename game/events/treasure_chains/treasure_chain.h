// Chains of offers that the player opens one after the other: each step is free, for a video or for money,
// and gives up to three goods. The super treasure ends with its last step; the endless treasure repeats its
// last six. Their window is treasure_chain_window.h.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/stored_value.h"

namespace game {

// A row of game/SuperTreasure.tsv or game/EndlessTreasure.tsv.
struct TreasureInfo {
    int id;     // from 1 on, without gaps
    int payId;  // 0 free, -1 for a video, else a product of game/CashShop.tsv
    std::vector<engine::GoodsItem> awards;

    bool isFree() const { return payId == 0; }
    bool isVideo() const { return payId == -1; }
};

class TreasureChain {
  public:
    // In what they differ.
    struct Kind {
        engine::GameEnum::Feature event;
        engine::GameEnum::GoodsSource source;
        std::string_view title;  // key of its text
        int repeated;            // so many of the last steps come again, without end
        void (*report)(const TreasureInfo& taken);
        std::vector<TreasureInfo> steps;
    };

    static TreasureChain& super();
    static TreasureChain& endless();
    static TreasureChain& of(std::string_view event);  // "superTreasure", "EndlessTreasure"

    const Kind kind;
    engine::Stored<int> nextId;  // of the next step
    int seenId = 0;              // that of its window, when it was open last

    // The step at that place of the chain, or the next one that this player is offered: there are no videos
    // everywhere. None when nothing is left.
    const TreasureInfo* next(int id) const;
    const TreasureInfo* current() const { return next(nextId); }
    int freeSteps() const;  // that can be taken at once

    // What the player asks for: gives the current step, or offers its video, or sells it.
    void open();
    // Answers. They may come late, when the chain has begun anew: they bring what was promised.
    void watched();
    bool bought(int payId);

    void pass(int steps);  // for testers: as if they had been taken
    void reset() { nextId = 1; }

  private:
    TreasureChain(std::string_view key, Kind itsKind) : kind(std::move(itsKind)), nextId(key, 1, {1, 1000}) {}
    int placeOf(int id) const;  // of one behind the last, where steps come again
    void take(const TreasureInfo& step);

    const TreasureInfo* watching_ = nullptr;  // for which a video runs
};

}  // namespace game
