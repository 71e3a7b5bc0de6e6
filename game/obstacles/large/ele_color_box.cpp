// Boxes of creatures in one colour: butterflies in a glass house, fish in a tank. Matches of that colour
// beside it let one out, and after each move the colour is another one.
#include "engine/board/kw_map_data.h"
#include "engine/board/pool_manager.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/pieces/kw_jewel.h"
#include "game/config/item_records.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/large/ele_large.h"
#include "platform/base/log.h"
#include "platform/drawing/particle_emitter.h"

namespace game {

using namespace engine;

class EleColorBox : public EleLarge {
    COMPONENT(EleColorBox, EleLarge)
  public:
    std::string creature;      // its pictures are called so, with the colour: "fish_red"
    Ref<SpriteRenderer> sign;  // shows the colour
    std::string splash;        // key of the drops where one leaves, in its colour

    jewelColor curColor() const { return GameEnumFunc::colorStrToEnum(color_); }
    void ChangeColorToRandom();  // after each move of the player

    void OnHit(const BlockHit& hit) override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

  protected:
    HitRule hitRule() const override;
    void Init(const ItemConfBase* dynamic) override;
    void leave() override { collect(); }
    void letGo(Object& part) override;

  private:
    void setColor(jewelColor color);
    void showColor();
    Sequence showNewColor();
};

DESCRIBE(EleColorBox) {
    using C = EleColorBox;
    c.field("creature", &C::creature).field("sign", &C::sign).field("splash", &C::splash);
}

namespace {

// Red, green, blue, pink, yellow, orange.
constexpr Color dropColors[] = {{1, 0.16f, 0.24f},    {0.2f, 0.8f, 0.24f}, {0.2f, 0.6f, 1},
                                {0.95f, 0.35f, 0.8f}, {1, 0.8f, 0.1f},     {1, 0.5f, 0.1f}};

// Another one of the level's colours.
jewelColor drawOther(const std::string& color) {
    const PoolManager* pieces = PoolManager::Instance();
    const std::string_view present[] = {color};
    return pieces ? pieces->GetRandomColor(present, true) : jewelColor::blue;
}

}  // namespace

HitRule EleColorBox::hitRule() const {
    HitRule rule = EleLarge::hitRule();
    rule.ropesProtect = true;
    rule.beside = HitRule::Beside::ofItsColour;
    return rule;
}

void EleColorBox::Init(const ItemConfBase* dynamic) {
    jewelColor color = jewelColor::blue;
    if (const auto* tank = dynamic_cast<const FishTankItemConf*>(dynamic)) color = tank->fishColor;
    if (const auto* house = dynamic_cast<const ButterflyBoxDynamicInfo*>(dynamic))
        color = house->butterflyColor;
    const PoolManager* pieces = PoolManager::Instance();
    setColor(!pieces || pieces->IsInColorPool(color) ? color : drawOther("blue"));
    showColor();
}

void EleColorBox::setColor(jewelColor color) { color_ = GameEnumFunc::colorEnumToStr(color); }

void EleColorBox::showColor() {
    const Picture picture(concat(creature, "_", color_));
    for (const Ref<Object>& part : parts_)
        if (auto* sprite = part->getInChildren<SpriteRenderer>()) sprite->picture = picture;
    if (sign) sign->picture = Picture("colorSign_" + color_);
}

void EleColorBox::OnHit(const BlockHit& hit) {
    const Kw_Jewel* piece = hit.jewel.get();
    const bool otherColor = hit.neighborHit && piece && piece->color != color_;
    EleLarge::OnHit(hit);
    if (otherColor && sign) playClip(sign->object(), "Refuse");
}

void EleColorBox::letGo(Object& part) {
    if (Object* drops =
            splash.empty() ? nullptr : EngineAssetManager::Instance().GetGameObject(splash, true)) {
        drops->child("Shards")->get<ParticleEmitter>()->color = dropColors[size_t(curColor())];
        drops->setPosition(part.position());
        drops->setActive(true);
    }
    EleLarge::letGo(part);
}

void EleColorBox::ChangeColorToRandom() {
    setColor(drawOther(color_));
    start(showNewColor());
}

// It counts from the first moment on.
Sequence EleColorBox::showNewColor() {
    if (sign) playClip(sign->object(), "Change");
    for (const Ref<Object>& part : parts_)
        if (part->active()) playClip(*part, "Change");
    co_await seconds(0.2f);
    showColor();
}

SavedState EleColorBox::GetStateData() const {
    SavedState state = EleLarge::GetStateData();
    state.set("color", curColor());
    return state;
}

void EleColorBox::SetStateData(const SavedState& state) {
    EleLarge::SetStateData(state);
    setColor(jewelColor(state.getInt("color", int(curColor()))));
    showColor();
}

namespace {

template <itemType type>
bool anyOf() {
    return !EleManager::Instance().all<EleColorBox>(type).empty();
}
template <itemType type>
Sequence changeAll(Component&) {
    for (EleColorBox* box : EleManager::Instance().all<EleColorBox>(type)) box->ChangeColorToRandom();
    co_return;
}
OpeningColors::Colors present(const EleBase& element) {
    const auto* box = dynamic_cast<const EleColorBox*>(&element);
    return box ? OpeningColors::Colors{box->curColor()} : OpeningColors::Colors();
}

const TurnStep tanks(TurnStep::Place::fishTanks, anyOf<itemType::FISH_TANK>, changeAll<itemType::FISH_TANK>);
const TurnStep houses(TurnStep::Place::butterflyBoxes, anyOf<itemType::Butterfly>,
                      changeAll<itemType::Butterfly>);
const OpeningColors colors[] = {{itemType::FISH_TANK, present, OpeningColors::Way::changing},
                                {itemType::Butterfly, present, OpeningColors::Way::changing}};

}  // namespace

}  // namespace game
