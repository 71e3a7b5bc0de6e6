// Chooses what missiles and darts fly at. Missiles that carry a line or a bomb go where that clears the most;
// all others to a random target of the first kind that there is (missile_kind.h). It counts what is already
// on its way to a target, so that several missiles spread.
#pragma once

#include <algorithm>
#include <optional>

#include "engine/pieces/hit_args.h"
#include "game/element_rules/missile_kind.h"

namespace engine {
class Block;
class Board;
}  // namespace engine

namespace game {

struct MissileTarget {
    Ref<engine::Element> element;
    MissileKind::Hits hits = nullptr;  // none: any piece, which takes one
    engine::Cell cell;                 // that is struck

    bool operator==(const MissileTarget&) const = default;
};

class MissileTargets {
  public:
    // None when there is nothing to strike. One that spreads lawn also flies to where lawn can grow.
    std::optional<MissileTarget> findTarget(bool spreadsLeaves, const engine::MissileInfo& load = {});
    // Any cell of the board, for a missile without a target.
    std::optional<engine::Cell> findTargetLocation() const;

    // The target is still there and takes a hit.
    static bool hasHitsLeft(const MissileTarget& target) { return hitsLeft(target) > 0; }
    void addInFlight(engine::Element& target);
    void removeInFlight(const engine::Element* target);
    int missilesOnWayTo(const engine::Element& target) const;

  private:
    using List = std::vector<MissileTarget>;

    static int hitsLeft(const MissileTarget& target);
    void scan(engine::Board& board, bool spreadsLeaves);
    void add(engine::Element& element, engine::Cell cell, engine::GameEnum::ItemType type);
    void add(MissileTier tier, MissileTarget target);
    void addCell(engine::Board& board, engine::Cell cell, bool spreadsLeaves);
    void addPiece(engine::Jewel& jewel, bool coveredByBlock);
    void addBlock(engine::Block& block, engine::Cell cell);
    bool holdsFruit(const engine::Board& board, engine::Cell cell) const;
    void addFruitRoute(engine::Board& board, engine::Cell cell);
    void preferPieces();
    List& tier(MissileTier tier) { return tiers_[size_t(tier)]; }
    // Among the pieces on lawn, too, from where the blast carries it on.
    static std::optional<MissileTarget> mostDamage(const List& list, const List& onLawn,
                                                   const engine::Board& board,
                                                   const engine::MissileInfo& info);
    static List piecesOnLawn(const engine::Board& board);

    bool isCollected(engine::PieceColor color) const;

    std::array<List, size_t(MissileTier::count)> tiers_;  // of the last look at the board
    std::vector<engine::PieceColor> collected_;           // colours that walls and guns want
    std::vector<std::pair<Ref<engine::Element>, int>> inFlight_;
};

}  // namespace game
