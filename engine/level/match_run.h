// One match while it is being processed: which of its pieces turns into a power-up, which go off and which
// just clear, and each thing that happens to them. The level controller says when.
#pragma once

#include "engine/pieces/jewel.h"
#include "engine/rules/match.h"

namespace engine {

class MatchRun {
  public:
    // Marks the pieces, so that nothing else takes them. `made` is the one that becomes the power-up, or
    // none. `horizontal` is how a line lies that a swap made.
    MatchRun(const Match& match, Jewel* made, bool horizontal);
    MatchRun(const MatchRun&) = delete;
    ~MatchRun();  // lets the pieces go when it was cut short

    // Bombs go off before everything else. True when one did.
    bool fireBombs();
    bool fireOthers();
    // The plain pieces move to where the power-up will be.
    void gather();
    void swell();
    void clear();
    // The hit that turns the piece into its power-up and reaches what is around it.
    CellHit birth() const;
    void end();

    // The same piece also when its own power-up has gone off: the pool leaves it alone while claims.powerUp.
    const Ref<Jewel> made;
    int help = 0;  // power-ups that a cascade fired for the player

  private:
    bool fire(bool (*chosen)(const Jewel&));

    bool ended_ = false;
    std::vector<LifeRef<Jewel>> powerUps_, plain_;
    GameEnum::PowerUpType kind_;
    bool lineHorizontal_;
    JewelHit hit_, inPlace_;
    std::shared_ptr<std::vector<int>> reached_ = std::make_shared<std::vector<int>>();  // by the power-ups
    Ref<SpriteRenderer> raised_;  // in front of those that gather there
    int mission_ = 0;             // pieces of the gathering that a live event collects
};

// Every piece is there and at rest. Otherwise those that arrive look for the match again.
bool isReady(const Match& match);
// Of the cells of a match: the middle one of a straight line, else the first.
Cell middleOf(std::vector<Cell> cells);

}  // namespace engine
