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
class Level;
}

namespace game {

struct MissileTargetUPSingle {
    Ref<engine::EleBase> element;
    MissileKind::Hits hits = nullptr;  // none: any piece, which takes one
    engine::KwVector2Int cell;         // that is struck

    bool operator==(const MissileTargetUPSingle&) const = default;
};

class MissileTargetUPUP {
  public:
    // None when there is nothing to strike. One that spreads lawn also flies to where lawn can grow.
    // `missileinfo` is none for darts.
    std::optional<MissileTargetUPSingle> FindTarget(bool isLeavesSpread,
                                                    const engine::Missileinfo* missileinfo);
    // Any cell of the board, for a missile without a target.
    std::optional<engine::KwVector2Int> FindTargetLocation() const;

    // The target is still there and takes a hit.
    static bool CheckAvailableLives(const MissileTargetUPSingle& target) { return hitsLeft(target) > 0; }
    void TargetMissileCountAdd(engine::EleBase& target);
    void TargetMissileCountRemove(const engine::EleBase* target);
    int GetTargetMissileCount(const engine::EleBase& target) const;

  private:
    using List = std::vector<MissileTargetUPSingle>;

    static int hitsLeft(const MissileTargetUPSingle& target);
    void scan(engine::Level& level, bool isLeavesSpread);
    void add(engine::EleBase& element, engine::KwVector2Int cell, engine::GameEnum::itemType type);
    void add(MissileTier tier, MissileTargetUPSingle target);
    void addCell(engine::Level& level, engine::KwVector2Int cell, bool isLeavesSpread);
    void addPiece(engine::Kw_Jewel& jewel, bool coveredByBlock);
    void addBlock(engine::Block& block, engine::KwVector2Int cell);
    bool holdsFruit(const engine::Level& level, engine::KwVector2Int cell) const;
    void addFruitRoute(engine::Level& level, engine::KwVector2Int cell);
    void preferPieces();
    List& tier(MissileTier tier) { return tiers_[size_t(tier)]; }
    // Among the pieces on lawn, too, from where the blast carries it on.
    static std::optional<MissileTargetUPSingle> mostDamage(const List& list, const List& onLawn,
                                                           const engine::Level& level,
                                                           const engine::Missileinfo& info);
    static List piecesOnLawn(const engine::Level& level);

    bool isCollected(engine::GameEnum::jewelColor color) const {
        return std::ranges::find(collected_, color) != collected_.end();
    }

    std::array<List, size_t(MissileTier::count)> tiers_;   // of the last look at the board
    std::vector<engine::GameEnum::jewelColor> collected_;  // colours that walls and guns want
    std::vector<std::pair<Ref<engine::EleBase>, int>> inFlight_;
};

}  // namespace game
