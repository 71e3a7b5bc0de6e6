// A chest under ten crystals of ice. Matches beside it are nothing to it at first; when it opens, frost runs
// over the whole board.
#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/ground/ice_handle.h"
#include "game/obstacles/large/ele_large.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

class EleIceChest : public EleLarge {
    COMPONENT(EleIceChest, EleLarge)
  public:
    float iceCreateSpeed = 0.05f;  // seconds for each cell of the frost's way
    float iceCreateDelay = 0.3f;

  protected:
    HitRule hitRule() const override {
        HitRule rule = EleLarge::hitRule();
        rule.effectCountsOnce = HitLives > 7;
        rule.pauseFor = HitRule::all;
        if (HitLives > 8) rule.beside = HitRule::Beside::never;
        return rule;
    }
    void lifeLost(const BlockHit&) override {
        if (HitLives > 0) return;
        IceHandle::CreateIceAllScreen(column + 1, row + 1, iceCreateSpeed, iceCreateDelay);
        EventSystem& bus = EventSystem::Instance();
        playSound("ghostWallDisappearSound");
        bus.PushEvent("EVENT_SHAKE_SCREEN", 0.8f, 15, 0.3f, 0.3f);
        bus.PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 6);
    }
};

DESCRIBE(EleIceChest) {
    c.field("iceCreateSpeed", &EleIceChest::iceCreateSpeed);
    c.field("iceCreateDelay", &EleIceChest::iceCreateDelay);
}

static const RemainingWork work({itemType::IceChest}, [](const EleBase& element) {
    const KwMapData& map = KwMapData::Instance();
    return livesOf(element) + (map.row + 1) * (map.col + 1) / 2;
});

}  // namespace game
