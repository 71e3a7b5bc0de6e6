// Boxes of creatures in one colour: butterflies in a glass house, fish in a tank. Matches of that colour
// beside it let one out, and after each move the colour is another one.
#include "engine/board/board.h"
#include "engine/board/jewel_pool.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/pieces/jewel.h"
#include "game/config/item_records.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/turn_step.h"
#include "game/obstacles/large/large_obstacle.h"
#include "items/butterflyBox_type.h"
#include "items/fishTank_type.h"
#include "platform/base/log.h"
#include "platform/drawing/particle_emitter.h"

namespace game {

using namespace engine;

class ColorBox : public LargeObstacle {
    COMPONENT(ColorBox, LargeObstacle)
  public:
    std::string creature;      // its pictures are called so, with the colour: "fish_red"
    Ref<SpriteRenderer> sign;  // shows the colour
    std::string splash;        // key of the drops where one leaves, in its colour

    PieceColor currentColor() const { return color_; }
    void changeColorToRandom();  // after each move of the player

    void onHit(const BlockHit& hit) override;
    SavedState stateData() const override;
    void readState(const SavedState& state) override;

  protected:
    HitRule hitRule() const override;
    void init(const ItemRecord* dynamic) override;
    void leave() override { collect(); }
    void letGo(Object& part) override;

  private:
    void setColor(PieceColor color);
    void showColor();
    Sequence showNewColor();
};

DESCRIBE(ColorBox) {
    using C = ColorBox;
    c.field("creature", &C::creature).field("sign", &C::sign).field("splash", &C::splash);
}

namespace {

// Red, green, blue, pink, yellow, orange.
constexpr Color dropColors[] = {{1, 0.16f, 0.24f},    {0.2f, 0.8f, 0.24f}, {0.2f, 0.6f, 1},
                                {0.95f, 0.35f, 0.8f}, {1, 0.8f, 0.1f},     {1, 0.5f, 0.1f}};

// Another one of the level's colours.
PieceColor drawOther(PieceColor color) {
    const JewelPool* pieces = livePieces();
    const PieceColor present[] = {color};
    return pieces ? pieces->randomColor(present, true) : PieceColor::blue;
}

}  // namespace

HitRule ColorBox::hitRule() const {
    HitRule rule = LargeObstacle::hitRule();
    rule.ropesProtect = true;
    rule.beside = HitRule::Beside::ofItsColour;
    return rule;
}

void ColorBox::init(const ItemRecord* dynamic) {
    PieceColor color = PieceColor::blue;
    if (const auto* tank = dynamic_cast<const FishTankRecord*>(dynamic)) color = tank->fishColor;
    if (const auto* house = dynamic_cast<const ButterflyBoxRecord*>(dynamic)) color = house->butterflyColor;
    const JewelPool* pieces = livePieces();
    setColor(!pieces || pieces->isInColorPool(color) ? color : drawOther(PieceColor::blue));
    showColor();
}

void ColorBox::setColor(PieceColor color) { color_ = plainOr(color, PieceColor::red); }

void ColorBox::showColor() {
    const Picture picture(concat(creature, "_", colorName(color_)));
    for (const Ref<Object>& part : parts_)
        if (auto* sprite = part->getInChildren<SpriteRenderer>()) sprite->picture = picture;
    if (sign) sign->picture = Picture(concat("colorSign_", colorName(color_)));
}

void ColorBox::onHit(const BlockHit& hit) {
    const Jewel* piece = hit.jewel.get();
    const bool otherColor = hit.neighborHit && piece && piece->color != color_;
    LargeObstacle::onHit(hit);
    if (otherColor && sign) playClip(sign->object(), "Refuse");
}

void ColorBox::letGo(Object& part) {
    if (Object* drops = splash.empty() ? nullptr : AssetPool::instance().take(splash, true)) {
        drops->child("Shards")->get<ParticleEmitter>()->color = dropColors[size_t(currentColor())];
        drops->setPosition(part.position());
        drops->setActive(true);
    }
    LargeObstacle::letGo(part);
}

void ColorBox::changeColorToRandom() {
    setColor(drawOther(color_));
    start(showNewColor());
}

// It counts from the first moment on.
Sequence ColorBox::showNewColor() {
    if (sign) playClip(sign->object(), "Change");
    for (const Ref<Object>& part : parts_)
        if (part->active()) playClip(*part, "Change");
    co_await seconds(0.2f);
    showColor();
}

SavedState ColorBox::stateData() const {
    SavedState state = LargeObstacle::stateData();
    state.set("color", int(currentColor()));
    return state;
}

void ColorBox::readState(const SavedState& state) {
    LargeObstacle::readState(state);
    setColor(PieceColor(state.getInt("color", int(currentColor()))));
    showColor();
}

namespace {

template <GameEnum::ItemType type>
bool anyOf() {
    return !Elements::live().all<ColorBox>(type).empty();
}
template <GameEnum::ItemType type>
Sequence changeAll(Component&) {
    for (ColorBox* box : Elements::live().all<ColorBox>(type)) box->changeColorToRandom();
    co_return;
}
OpeningColors::Colors present(const Element& element) {
    const auto* box = dynamic_cast<const ColorBox*>(&element);
    return box ? OpeningColors::Colors{box->currentColor()} : OpeningColors::Colors();
}

const TurnStep tanks(TurnStep::Place::fishTanks, anyOf<ItemTypes::fishTank>, changeAll<ItemTypes::fishTank>);
const TurnStep houses(TurnStep::Place::butterflyBoxes, anyOf<ItemTypes::butterflyBox>,
                      changeAll<ItemTypes::butterflyBox>);
const OpeningColors colors[] = {{ItemTypes::fishTank, present, OpeningColors::Way::changing},
                                {ItemTypes::butterflyBox, present, OpeningColors::Way::changing}};

}  // namespace

}  // namespace game
