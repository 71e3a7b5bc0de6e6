// A ghost behind bars, over as many cells as the level wants. It wants a number of things of one kind, mostly
// jewels of a colour: whatever no target needs flies to it, from all over the board. With the last one it
// leaves.
#include "engine/board/item_configs.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/laid_ele.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "game/config/item_records.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/remaining_work.h"
#include "game/hud/fly_go_manager.h"
#include "game/obstacles/play_clip.h"
#include "game/ui/sprite_font_renderer.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

// Two counts keep the wall from being sent too much. collect() lowers needCollectNum_ when a thing
// sets out, and CollectItem() lowers lastNum_ when it arrives. With 5 wanted and 2 in the air they
// are 3 and 5. The wall leaves when lastNum_ comes to 0, so nothing is still flying to it by then.
class EleGhostWall : public LaidEle {
    COMPONENT(EleGhostWall, LaidEle)
  public:
    void Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) override;
    bool IsGone() const override { return lastNum_ < 1; }
    KwVector2Int GetCurPos() const override { return cell_; }
    SavedState GetStateData() const override { return {{"TargetNum", lastNum_}}; }
    void SetStateData(const SavedState& state) override;

    int lastNum() const { return lastNum_; }
    GameEnum::jewelColor GetJewelColor() const;

    // Sends it to the first wall on the screen that still wants one; false when there is none.
    static bool collect(FlyGoManager& manager, const N_ItemConfig& item, Vec3 from);

  private:
    void setCovered(bool covered) const;
    void setNumber(int number);
    void DrawBackGround();
    void CollectItem();
    Sequence leave();

    std::vector<Ref<SpriteRenderer>> backGround_;  // as large as the wall
    Ref<Object> ghostPos_;                         // in its middle
    Ref<SpriteRenderer> collectItem_;              // what the ghost wants; it flies there
    Ref<SpriteFontRenderer> numText_;
    std::string HitEffect_, BreakEffect_;  // keys: for each thing that comes, and for each cell

    KwVector2Int cell_{-1, -1};  // the lowest one on the left
    int lastNum_ = 0;            // that haven't arrived yet
    int needCollectNum_ = 0;     // nor are on their way
    // May be null when neither the level's item nor the usual one exists; the wall then collects
    // nothing and has no colour.
    std::shared_ptr<N_ItemConfig> target_;
};

DESCRIBE(EleGhostWall) {
    using C = EleGhostWall;
    c.field("backGround", &C::backGround_).field("ghostPos", &C::ghostPos_).field("numText", &C::numText_);
    c.field("collectItem", &C::collectItem_);
    c.field("HitEffect", &C::HitEffect_).field("BreakEffect", &C::BreakEffect_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

// The cast isn't checked, so it may be used only on elements of the type GHOSTWALL, for which the
// rules below are registered.
const EleGhostWall& wall(const EleBase& element) { return static_cast<const EleGhostWall&>(element); }

const OpeningColors colors(
    itemType::GHOSTWALL,
    [](const EleBase& element) {
        const GameEnum::jewelColor color = wall(element).GetJewelColor();
        // A wall that wants something other than jewels has no colour to offer and gives an empty
        // list.
        return color == GameEnum::jewelColor::NONE ? OpeningColors::Colors() : OpeningColors::Colors{color};
    },
    OpeningColors::Way::collects, [](const EleBase& element) { return wall(element).lastNum(); });
const RemainingWork work({itemType::GHOSTWALL}, [](const EleBase& element) {
    // Half of what is still to arrive, rounded down: 7 jewels count as 3 and a single one as 0.
    return wall(element).GetJewelColor() == GameEnum::jewelColor::NONE ? 0 : wall(element).lastNum() / 2;
});
// A constant whose initializer sets the hook when static objects are made; the assigned function
// pointer turns into true.
const bool connected = (FlyGoManager::ghostWall = &EleGhostWall::collect);

}  // namespace

GameEnum::jewelColor EleGhostWall::GetJewelColor() const {
    return target_ ? GameEnumFunc::GetJewelColorByItemType(target_->itemType) : GameEnum::jewelColor::NONE;
}

void EleGhostWall::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    LaidEle::Init(c, r, std::move(pItemConfig));
    cell_ = {c, r};
    const auto* own = dynamic_cast<const GhostWallItemConf*>(itemConfig()->dynamicValue.get());
    // The cast gives null when the item has no settings or those of another kind, and the defaults
    // of GhostWallItemConf are used instead.
    const GhostWallItemConf usual, &settings = own ? *own : usual;
    const N_ItemConfigs& items = N_ItemConfigs::Instance();
    target_ = items.GetItemConfig(settings.collectItemId);
    if (!target_) {
        logError("A ghost wall collects item ", settings.collectItemId, ", which doesn't exist");
        target_ = items.GetItemConfig(usual.collectItemId);
    }
    DrawBackGround();
    if (collectItem_ && target_) collectItem_->picture = Picture(target_->icon);
    // A saved number goes before the one from the settings, so a resumed level continues with what
    // was left.
    setNumber(itemConfig()->saveData.getInt("TargetNum", settings.collectNum));
    itemConfig()->saveData.clear();
    // A wall saved with nothing left to collect goes before it has covered a cell, so there is no
    // flag to take back.
    if (IsGone())
        destroy(&object());
    else
        setCovered(true);
}

void EleGhostWall::SetStateData(const SavedState& state) { setNumber(state.getInt("TargetNum", lastNum_)); }

void EleGhostWall::setNumber(int number) {
    // Both counts become the same, which means that nothing is taken to be on its way.
    lastNum_ = needCollectNum_ = number;
    if (numText_) numText_->DisplayNumber(std::max(0, number), Color());
}

void EleGhostWall::setCovered(bool covered) const {
    const auto cells =
        std::make_shared<std::vector<N_ItemConfig::FootprintCell>>(itemConfig()->GetNeedsGirds());
    if (covered)  // the level is still being made
        bus().PushEvent("SET_GHOSTWALL_BECOVER_FLAG", cell_.x, cell_.y, cells, true);
    else
        bus().PushSynchronizationEvent("SET_GHOSTWALL_BECOVER_FLAG", cell_.x, cell_.y, cells, false);
}

void EleGhostWall::DrawBackGround() {
    const KwVector2Int cells = itemConfig()->GetSize();
    // The wall's own position is the centre of its lowest left cell, so the middle lies half of
    // size minus one away from it. For three by two cells that is {1, 0.5}.
    const Vec2 size{float(cells.x), float(cells.y)}, middle = (size - Vec2{1, 1}) * 0.5f;
    for (const Ref<SpriteRenderer>& part : backGround_) {
        part->size = size;
        part->object().setLocalPosition(middle);
    }
    if (!ghostPos_) return;
    constexpr float inOneCell = 0.86f, largest = 1.3f;
    ghostPos_->setLocalPosition(middle);
    // The shorter side decides, so that the ghost fits between the bars. One cell gives a scale of
    // 0.86; two would give 1.72 and are held at 1.3.
    ghostPos_->setLocalScale(Vec2{1, 1} * std::min(largest, inOneCell * std::min(size.x, size.y)));
}

// --- what comes to it ---

bool EleGhostWall::collect(FlyGoManager& manager, const N_ItemConfig& item, Vec3 from) {
    for (EleGhostWall* wall : EleManager::Instance().all<EleGhostWall>(itemType::GHOSTWALL)) {
        const bool wants =
            wall->needCollectNum_ > 0 && wall->target_ && wall->target_->itemType == item.itemType;
        // Only the lowest row is tested, so a wall whose lowest row is off the screen gets nothing
        // even if its upper part is seen.
        if (!wants || !KwMapData::Instance().isShown(wall->cell_.y)) continue;
        // Claimed at the start of the flight and not on arrival. Otherwise several things cleared
        // together would all set out for the last free place.
        --wall->needCollectNum_;
        manager.CreateFlyGo(*wall, {.sprite = Picture(wall->target_->icon),
                                    .startPos = from,
                                    .targetPos = wall->collectItem_->object().position(),
                                    .callback = [goal = Ref<EleGhostWall>(wall)] {
                                        // The wall may be destroyed before the thing arrives, for
                                        // example when the level is closed, so the Ref is tested
                                        // first.
                                        if (goal) goal->CollectItem();
                                    }});
        return true;
    }
    return false;
}

// Each call answers one claim made in collect(), which keeps lastNum_ from falling below zero.
void EleGhostWall::CollectItem() {
    --lastNum_;
    numText_->DisplayNumber(lastNum_, Color());
    playSound("ghostWallCollcectSound");
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
    EngineAssetManager::Instance().ShowEffect(HitEffect_, collectItem_->object().position());
    if (IsGone())
        start(leave());
    else
        playClip(*ghostPos_, "Hit");
}

// What it has covered plays on while it is still seen to go.
Sequence EleGhostWall::leave() {
    // Comes before the wait, so the cells are free at once and not only after the 1.5 seconds of
    // the clip.
    setCovered(false);
    playSound("ghostWallDisappearSound");
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 6);
    for (const Ref<SpriteRenderer>& part : backGround_) part->object().setActive(false);
    // The bars are hidden in the same step as an effect breaks out on each cell of the footprint.
    // Its columns and rows are counted from cell_, so they are added to it.
    for (const auto& part : itemConfig()->GetNeedsGirds())
        EngineAssetManager::Instance().ShowEffect(BreakEffect_,
                                                  {float(cell_.x + part.column), float(cell_.y + part.row)});
    constexpr float time = 1.5f;
    playClip(*ghostPos_, "Leave");
    co_await seconds(time);
    destroy(&object());
}

}  // namespace game
