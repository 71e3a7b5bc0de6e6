#include "engine/pieces/jewel_look.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/picture_by_color.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/jewel_shorthands.h"
#include "items/chain_type.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace engine {

namespace {

constexpr int raised = 100;                               // drawing order of the piece that the player moves
constexpr float touchGlowRate = 2, hintGlowRate = 0.25f;  // brightness a second

SpriteRenderer* spriteOf(const Ref<Object>& part) {
    Object* object = part.get();
    return object ? object->get<SpriteRenderer>() : nullptr;
}

}  // namespace

JewelLook::JewelLook(Jewel& piece) : piece_(piece) {}

void JewelLook::reset() {
    for (const Ref<Object>& part : {powerUpPicture, charge, hintGlow, twinkle, iceShell}) hide(part);
    showPicture(!piece_.hasPowerUp());
    show(wheel, true);

    glow_.stop();
    fade_.stop();
    if (SpriteRenderer* sprite = spriteOf(picture)) {
        sprite->intensity = 1;
        sprite->color.a = 1;
    }
    resetScale();
    liftOverHint(false);
    setMask(MaskInteraction::none);
    playRestClip();
}

void JewelLook::collectRenderers() {
    renderers_.clear();
    for (Renderer* renderer : piece_.object().getAllInChildren<Renderer>(true))
        renderers_.push_back(renderer);
}

// --- pictures ---

void JewelLook::setColor(PieceColor color) {
    if (!isPlain(color)) return;  // its template's own pictures
    color_ = color;
    if (SpriteRenderer* sprite = spriteOf(picture)) sprite->picture = JewelPictures::jewelPicture(color_);
    drawPowerUp();
}

void JewelLook::showBubble(PieceColor color) {
    if (SpriteRenderer* sprite = spriteOf(picture))
        sprite->picture = JewelPictures::jewelPicture(color, Kind::bubble);
}

void JewelLook::change(std::function<void()> change) {
    constexpr float time = 0.2f, palest = 0.5f;
    SpriteRenderer* sprite = spriteOf(picture);
    if (!sprite) return;
    fade_.stop();
    fade_ = chain().add(fadeTo(*sprite, palest, time)).call(std::move(change)).add(fadeTo(*sprite, 1, time));
}

bool JewelLook::stopFade() {
    const bool fades = fade_.running();
    fade_.stop();
    return fades;
}

void JewelLook::showPicture(bool visible) { show(picture, visible); }

void JewelLook::showPowerUp() {
    if (piece_.isColorBubble || PowerUpKind::of(piece_.powerUp()).ownColor != PieceColor::none) return;
    hide(picture);
    drawPowerUp();
    show(powerUpPicture, piece_.hasPowerUp());
}

void JewelLook::hidePowerUp() { hide(powerUpPicture); }

void JewelLook::drawPowerUp() {
    SpriteRenderer* sprite = spriteOf(powerUpPicture);
    if (!sprite || !piece_.hasPowerUp()) return;
    const PowerUpKind::Row& kind = PowerUpKind::of(piece_.powerUp());
    sprite->picture = JewelPictures::jewelPicture(color_, piece_.powerUp(), piece_.isHorizontal);
    sprite->object().setLocalScale({kind.size, kind.size});
    for (Object* ornament : sprite->object().children()) {
        ornament->setActive(ornament->name() == kind.ornament);
        if (auto* colored = ornament->get<PictureByColor>()) colored->changeSprite(color_);
    }
}

Picture JewelLook::light() const {
    const Kind kind = piece_.effectivePowerUp();
    const std::string_view shape = kind == Kind::none
                                       ? isPlain(piece_.color) ? colorName(piece_.color) : std::string_view()
                                       : JewelPictures::shapeOf(kind, piece_.isHorizontal);
    return shape.empty() ? Picture() : Picture(concat("jewelTips_", shape));
}

// --- movement ---

void JewelLook::playClip(std::string_view clip) {
    ClipPlayer* player = clipPlayer.get();
    if (!player) return;
    player->stop();
    if (player->has(clip)) player->play(clip);
}

void JewelLook::resetScale() {
    piece_.object().setLocalScale({1, 1});
    if (Object* part = picture.get()) part->setLocalScale({1, 1});
}

void JewelLook::glow(bool on, float rate) {
    constexpr float brightest = 1.15f;
    SpriteRenderer* sprite = spriteOf(picture);
    if (!sprite || !piece_.isPlainPiece()) return;
    const float goal = on ? brightest : 1;
    glow_.stop();
    glow_ =
        platform::change(*sprite, &SpriteRenderer::intensity, goal, std::abs(goal - sprite->intensity) / rate)
            .ease(Ease::linear);
}

void JewelLook::setTouched(bool touched) { glow(touched, touchGlowRate); }

void JewelLook::showHint() {
    playClip("JewelTipsNew_A");
    glow(true, hintGlowRate);
    const Picture shape = light();
    if (SpriteRenderer* sprite = spriteOf(hintGlow)) sprite->picture = shape;
    show(hintGlow, bool(shape));
    hintSequence_.stop();
    hintSequence_ = piece_.start(endHint());
}

Sequence JewelLook::endHint() {
    constexpr float time = 2.1f;
    co_await seconds(time);
    hide(hintGlow);
    glow(false, hintGlowRate);
}

void JewelLook::hideHint() {
    if (!hintSequence_.running()) return;
    hintSequence_.stop();
    playRestClip();
    hide(hintGlow);
    glow(false, hintGlowRate);
}

// Each piece in its turn, so that somewhere on a resting board a star shines every half second.
void JewelLook::rest() {
    constexpr int64_t every = 40 * 60;
    if ((gameClock().frame() + int64_t(piece_.id) * 1013) % every != 0) return;
    if (Object* star = twinkle.get(); star && !piece_.hasPowerUp()) star->setActive(true);
}

void JewelLook::vanish() { piece_.start(fadeAway()); }

Sequence JewelLook::fadeAway() {
    constexpr float time = 0.2f;
    Object& object = piece_.object();
    if (auto* sprite = object.getInChildren<SpriteRenderer>()) fade_ = fadeTo(*sprite, 0, time);
    co_await seconds(time);
    if (auto* sprite = object.getInChildren<SpriteRenderer>()) sprite->color.a = 1;
    object.setActive(false);
}

// --- drawing order ---

void JewelLook::liftOverHint(bool aboveHint) {
    const SortingLayer layer = aboveHint ? SortingLayer::Effect : SortingLayer::Cage;
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->layer = layer;
    // So does a chain around it.
    const Cell cell = piece_.currentCell();
    const Block* block = cell.x >= 0 ? askBoard(&Board::blockAt, cell.x, cell.y) : nullptr;
    if (!block || block->itemType != ItemTypes::chain) return;
    for (SpriteRenderer* sprite : block->object().getAllInChildren<SpriteRenderer>()) sprite->layer = layer;
}

void JewelLook::bringToFront() {
    playRestClip();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order < raised / 2)
            renderer->order += raised;
}

void JewelLook::sendBack() {
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order >= raised / 2)
            renderer->order -= raised;
}

void JewelLook::setMask(MaskInteraction interaction) {
    maskSequence_.stop();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = interaction;
}

void JewelLook::comeThrough(GameEnum::Direction8 dir, Vec3 to) {
    setMask(MaskInteraction::outside);
    maskSequence_ = piece_.start(waitBehindMask(dir, to));
}

Sequence JewelLook::waitBehindMask(GameEnum::Direction8 dir, Vec3 to) {
    const Cell step = stepOf(dir);
    co_await until([&] {
        const Vec3 left = to - piece_.object().position();
        return left.x * float(step.x) + left.y * float(step.y) <= 0;
    });
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = MaskInteraction::none;
}

}  // namespace engine
