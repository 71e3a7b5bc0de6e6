// A gluttonous snake: its head at one end of a string of sausages, which lies in any of the four directions.
// Each hit lets it swallow one: the string slides into its mouth, and the cell at the far end is free. When
// all are gone, it is full and leaves.
#include "engine/board/kw_map_data.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/play_clip.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

class EleGluttonousSnake : public EleCrate {
    COMPONENT(EleGluttonousSnake, EleCrate)
  public:
    float timeMoveOneGird = 0.4f;

    void OnHit(const BlockHit& hit) override;
    void AddCirrus(Block*, int) override {}  // nothing grows on it
    bool IsMultiGridEle() const override { return true; }

  protected:
    HitRule hitRule() const override {
        return {.blowTakesAll = false,
                .blowCountsOnce = true,
                .pauseAfter = HitRule::all,
                .pauseFor = HitRule::all,
                .missilesWait = false};
    }
    void SetItemConfig(const N_ItemConfig& config) override;
    void SetStateData(const SavedState&) override {}  // its item's length says it

  private:
    const GluttonousSnakeItemConf& conf() const;
    bool feels(const BlockHit& hit) const;
    Sequence swallow();
    void freeLastCell();
    Sequence leave();

    Ref<Object> bodyRoot_, sausage_, lastSausage_;
    std::vector<Ref<Object>> body_;  // from the mouth on
    SequenceHandle swallowing_;
};

DESCRIBE(EleGluttonousSnake) {
    using C = EleGluttonousSnake;
    c.field("timeMoveOneGird", &C::timeMoveOneGird).field("bodyRoot", &C::bodyRoot_);
    c.field("sausage", &C::sausage_).field("lastSausage", &C::lastSausage_);
}

namespace {

const MissileKind missiles({itemType::GLUTTONOUS_SNAK}, livesOf);
const RemainingWork work({itemType::GLUTTONOUS_SNAK}, livesOf);

}  // namespace

const GluttonousSnakeItemConf& EleGluttonousSnake::conf() const {
    return static_cast<const GluttonousSnakeItemConf&>(*itemConfig()->dynamicValue);
}

void EleGluttonousSnake::SetItemConfig(const N_ItemConfig&) {
    constexpr float turns[] = {180, 0, 90, -90};  // down, up, left, right
    if (!itemConfig()->dynamicValue) _itemConfig->dynamicValue = std::make_shared<GluttonousSnakeItemConf>();
    const int length = std::min(conf().length, conf().longest);
    HitLives = std::max(length, 1);
    object().setLocalRotation(turns[size_t(conf().dir)]);
    for (int i = 0; i < length; ++i) {
        Object* part = clone((i + 1 == length ? lastSausage_ : sausage_).get(), bodyRoot_.get());
        part->setLocalPosition({0, float(i + 1)});
        part->setActive(true);
        body_.emplace_back(part);
    }
}

// Cells that will be free soon feel nothing any more.
bool EleGluttonousSnake::feels(const BlockHit& hit) const {
    const int away = std::abs(hit.column - column) + std::abs(hit.row - row);
    return away <= HitLives;
}

void EleGluttonousSnake::OnHit(const BlockHit& hit) {
    if (!feels(hit) || !TakesHit(hit)) return;
    --HitLives;
    if (!swallowing_.running()) swallowing_ = start(swallow());
}

Sequence EleGluttonousSnake::swallow() {
    const SettleHold still;
    while (int(body_.size()) > HitLives) {
        playHitSound();
        EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 3);
        playClip(object(), "Swallow");
        const Vec3 next = bodyRoot_->localPosition() - Vec3{0, 1, 0};
        co_await moveLocalTo(*bodyRoot_, next, timeMoveOneGird).ease(Ease::inOutQuad);
        destroy(body_.front().get());
        body_.erase(body_.begin());
        CreateHitEff(1);
        freeLastCell();
    }
    if (HitLives == 0) co_await start(leave());
}

// Its item becomes as long as it is now: so the level saves it, and missiles find it.
void EleGluttonousSnake::freeLastCell() {
    const auto last = itemConfig()->GetNeedsGirds().back();
    const auto shorter = std::make_shared<GluttonousSnakeItemConf>(conf());
    shorter->length = int(body_.size());
    _itemConfig->dynamicValue = shorter;
    EventSystem& bus = EventSystem::Instance();
    bus.PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, column + last.column, row + last.row);
    bus.PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
}

Sequence EleGluttonousSnake::leave() {
    constexpr float fullTime = 0.45f;
    object().setLocalRotation(0);
    playClip(object(), "Full");
    co_await seconds(fullTime);
    collect();
    leaveCells();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
    if (KwMapData::Instance().IsLevelType(GameEnum::TargetType::GluttonousSnake))
        co_return destroy(&object());
    // Nobody collects it: it goes away over the pieces that come into its cell.
    object().getInChildren<SpriteRenderer>()->layer = SortingLayer::Effect;
    playClip(object(), "Leave");
    destroy(&object(), 2);
}

}  // namespace game
