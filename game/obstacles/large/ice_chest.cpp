// A chest under ten crystals of ice. Matches beside it are nothing to it at first; when it opens, frost runs
// over the whole board.
#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "engine/level/camera_shake.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/ground/board_ice.h"
#include "game/obstacles/large/large_obstacle.h"
#include "items/iceChest_type.h"

namespace game {

using namespace engine;

class IceChest : public LargeObstacle {
    COMPONENT(IceChest, LargeObstacle)
  public:
    float iceCreateSpeed = 0.05f;  // seconds for each cell of the frost's way
    float iceCreateDelay = 0.3f;

  protected:
    HitRule hitRule() const override {
        HitRule rule = LargeObstacle::hitRule();
        rule.effectCountsOnce = livesLeft > 7;
        rule.pauseFor = HitRule::all;
        if (livesLeft > 8) rule.beside = HitRule::Beside::never;
        return rule;
    }
    void lifeLost(const BlockHit&) override {
        if (livesLeft > 0) return;
        BoardIce::freezeBoard(column + 1, row + 1, iceCreateSpeed, iceCreateDelay);
        playSound("ghostWallDisappearSound");
        CameraShake::tremble({0.8f, {0.3f, 0.3f}, 15});
        vibrate(6);
    }
};

DESCRIBE(IceChest) {
    c.field("iceCreateSpeed", &IceChest::iceCreateSpeed);
    c.field("iceCreateDelay", &IceChest::iceCreateDelay);
}

static const RemainingWork work({ItemTypes::iceChest}, [](const Element& element) {
    const Board& board = liveBoard();
    return livesOf(element) + (board.rows + 1) * (board.columns + 1) / 2;
});

}  // namespace game
