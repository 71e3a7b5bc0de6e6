// Which hits count for a kind of obstacle that stands. What is written here is the way of crates; another
// kind names what is different about it:
//
//   HitRule hitRule() const override { return {.ropesProtect = false, .beside = HitRule::Beside::never}; }
//
// Crate::takesHit goes by it, and keeps in a HitMemory what the rule needs to know of earlier hits.
#pragma once

#include <array>
#include <cstdint>

#include "engine/board/block.h"

namespace game {

struct HitRule {
    // Of hits, to be added up. A blow is what breaks everything at once (BlockHit::blowIndex).
    enum Kinds : uint8_t { none = 0, matches = 1, ofItsCell = 2, effects = 4, blows = 8, all = 15 };
    static constexpr uint8_t plain = matches | ofItsCell;

    // Matches next to it.
    enum class Beside : uint8_t {
        byTemplate,  // allowNeighborHit and colorSensitive
        always,
        never,
        ofItsColour,  // and nothing else that has a colour; power-ups and blows count in any case
    };

    bool ropesProtect = true;     // from matches on their other side
    bool colorBombsCount = true;  // that go off beside it
    bool handsOn = true;          // its hits to what lies on top of its cell
    bool blowTakesAll = true;     // its lives, and not one of them
    bool blowCountsOnce = false;  // though it reaches several of its cells
    bool effectCountsOnce = true;
    Beside beside = Beside::byTemplate;

    // For hitCooldown seconds after a hit of these kinds...
    uint8_t pauseAfter = plain | blows;
    // ...those of these kinds don't count.
    uint8_t pauseFor = plain;
    bool missilesWait = true;        // in that pause, as others of their kind
    bool pauseAfterRefused = false;  // also after hits that don't count for their colour or side

    static Kinds kindOf(const engine::BlockHit& hit);
};

// What an obstacle remembers of the hits that it took.
class HitMemory {
  public:
    // Neither the same again nor in the pause.
    bool lets(const HitRule& rule, const engine::BlockHit& hit) const;
    void note(const HitRule& rule, const engine::BlockHit& hit, float pause);
    void beginPause(const HitRule& rule, const engine::BlockHit& hit, float pause);
    void pass(float seconds) { pause_ -= seconds; }

  private:
    class Recent {
      public:
        bool has(int number) const;
        void add(int number);

      private:
        std::array<int, 5> last_{-1, -1, -1, -1, -1};
        size_t next_ = 0;
    };
    Recent effects_, blows_;
    float pause_ = 0;
};

}  // namespace game
