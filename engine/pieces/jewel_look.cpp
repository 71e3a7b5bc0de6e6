// Pictures, clips and drawing order of pieces.
#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/item_type.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/picture_by_color.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace engine {

namespace {

constexpr int raised = 100;  // added to the drawing order of the piece that the player moves

SpriteRenderer* spriteOf(const Ref<Object>& part) {
    Object* object = part.get();
    return object ? object->get<SpriteRenderer>() : nullptr;
}

}  // namespace

void Jewel::updatePicture() {
    if (!isPlain(color)) return;  // its template's own pictures
    shownColor_ = color;
    if (SpriteRenderer* picture = spriteOf(jewelPicture))
        picture->picture = JewelPictures::jewelPicture(shownColor_);
    drawPowerUp();
}

void Jewel::drawPowerUp() {
    SpriteRenderer* picture = spriteOf(powerUpPicture);
    if (!picture || powerUp_ == 0) return;
    const PowerUpKind::Row& kind = PowerUpKind::of(powerUpType());
    picture->picture =
        JewelPictures::jewelPicture(shownColor_, powerUpType(), isHorizontal, liveLevel().isDoubleMissile());
    picture->object().setLocalScale({kind.size, kind.size});
    for (Object* ornament : picture->object().children()) {
        ornament->setActive(ornament->name() == kind.ornament);
        if (auto* colored = ornament->get<PictureByColor>()) colored->changeSprite(shownColor_);
    }
}

Picture Jewel::light() const {
    const Kind kind = effectivePowerUp();
    const std::string_view shape =
        kind == Kind::NONE ? isPlain(color) ? colorName(color) : std::string_view()
                           : JewelPictures::shapeOf(kind, isHorizontal, liveLevel().isDoubleMissile());
    return shape.empty() ? Picture() : Picture(concat("jewelTips_", shape));
}

void Jewel::collectRenderers() {
    renderers_.clear();
    for (Renderer* renderer : object().getAllInChildren<Renderer>(true)) renderers_.push_back(renderer);
}

// As a fresh piece of its colour looks.
void Jewel::resetLook() {
    for (const Ref<Object>& part : {powerUpPicture, orbBarEffect, hintGlow, twinkleEffect, iceShell})
        hide(part);
    showPicture(powerUp_ == 0);
    show(windmill, true);

    glow_.stop();
    fade_.stop();
    if (SpriteRenderer* picture = spriteOf(jewelPicture)) {
        picture->intensity = 1;
        picture->color.a = 1;
    }
    resetScale();
    liftOverHint(false);
    setSpriteMaskInteraction(MaskInteraction::none);
    playRestClip();
}

// Each piece in its turn, so that somewhere on a resting board a star shines every half second.
void Jewel::twinkle() {
    constexpr int64_t every = 40 * 60;
    if ((gameClock().frame() + int64_t(id) * 1013) % every != 0) return;
    if (Object* star = twinkleEffect.get(); star && powerUp_ == 0) star->setActive(true);
}

void Jewel::showPicture(bool visible) { show(jewelPicture, visible); }

void Jewel::resetScale() {
    object().setLocalScale({1, 1});
    if (Object* picture = jewelPicture.get()) picture->setLocalScale({1, 1});
}

void Jewel::playClip(std::string_view clip) {
    ClipPlayer* player = clipPlayer.get();
    if (!player) return;
    player->stop();
    if (player->has(clip)) player->play(clip);
}

void Jewel::liftOverHint(bool aboveHint) {
    const SortingLayer layer = aboveHint ? SortingLayer::Effect : SortingLayer::Cage;
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->layer = layer;
    // So does a chain around it.
    const Block* block = column >= 0 ? askBoard(&Board::blockAt, column, row) : nullptr;
    if (!block || block->itemType != GameEnum::ItemType::CHAIN) return;
    for (SpriteRenderer* picture : block->object().getAllInChildren<SpriteRenderer>()) picture->layer = layer;
}

void Jewel::bringToFront() {
    playRestClip();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order < raised / 2)
            renderer->order += raised;
}

void Jewel::sendBack() {
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order >= raised / 2)
            renderer->order -= raised;
}

void Jewel::setSpriteMaskInteraction(MaskInteraction interaction) {
    maskSequence_.stop();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = interaction;
}

void Jewel::onTeleport(GameEnum::Direction8 dir, Vec3 to) {
    movingAtCell = false;
    setSpriteMaskInteraction(MaskInteraction::outside);
    maskSequence_ = start(waitBehindMask(dir, to));
}

Sequence Jewel::waitBehindMask(GameEnum::Direction8 dir, Vec3 to) {
    const Cell step = stepOf(dir);
    co_await until([&] {
        const Vec3 left = to - object().position();
        return left.x * float(step.x) + left.y * float(step.y) <= 0;
    });
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = MaskInteraction::none;
}

void Jewel::vanish() { start(fadeAway()); }

Sequence Jewel::fadeAway() {
    constexpr float time = 0.2f;
    if (SpriteRenderer* picture = object().getInChildren<SpriteRenderer>()) fade_ = fadeTo(*picture, 0, time);
    co_await seconds(time);
    if (SpriteRenderer* picture = object().getInChildren<SpriteRenderer>()) picture->color.a = 1;
    object().setActive(false);
}

void Jewel::glow(bool on, float rate) {
    constexpr float brightest = 1.15f;
    SpriteRenderer* picture = spriteOf(jewelPicture);
    if (!picture || !isNormal()) return;
    const float goal = on ? brightest : 1;
    glow_.stop();
    glow_ = change(*picture, &SpriteRenderer::intensity, goal, std::abs(goal - picture->intensity) / rate)
                .ease(Ease::linear);
}

void Jewel::showHint() {
    playClip("JewelTipsNew_A");
    glow(true, hintGlowRate);
    const Picture shape = light();
    if (SpriteRenderer* picture = spriteOf(hintGlow)) picture->picture = shape;
    show(hintGlow, bool(shape));
    hintSequence_.stop();
    hintSequence_ = start(endHint());
}

Sequence Jewel::endHint() {
    constexpr float time = 2.1f;
    co_await seconds(time);
    hide(hintGlow);
    glow(false, hintGlowRate);
}

void Jewel::hideHint() {
    if (!hintSequence_.running()) return;
    hintSequence_.stop();
    playRestClip();
    hide(hintGlow);
    glow(false, hintGlowRate);
}

}  // namespace engine
