// Pictures, clips and drawing order of pieces.
#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/core/item_type.h"
#include "engine/core/jewel_pictures.h"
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

// The shape of what it shows, as the pictures of the light are named.
std::string_view outlineOf(const Jewel& piece) {
    switch (piece.effectivePowerUp()) {
        case Kind::LINE:
            return piece.isHorizontal ? "line2" : "line";
        case Kind::BOMB:
            return "boom";
        case Kind::WIND_MILL:
            return "windmill";
        case Kind::MISSILE:
            return BoardState::instance().isDoubleMissile() ? "dualrocket" : "rocket";
        case Kind::DYE:
            return "dye";
        case Kind::POW:
            return "pow";
        case Kind::DARTS:
            return "darts";
        case Kind::FLYTNT:
            return "flytnt";
        case Kind::CHANGE_COLOR:
            return "change";
        default:
            return EnumFacts::isJewelColor(piece.color) ? std::string_view(piece.color) : "";
    }
}

}  // namespace

void Jewel::updatePicture() {
    if (!EnumFacts::isJewelColor(color)) return;  // its template's own pictures
    const GameEnum::JewelColor look = EnumFacts::colorByName(color);
    struct Part {
        const Ref<Object>& object;
        Kind kind;
        std::string_view name = {};
        bool horizontal = false;
    };
    for (const Part& part :
         {Part{jewelPicture, Kind::NONE},
          {bomb, Kind::BOMB},
          {verticalLine, Kind::LINE},
          {horizontalLine, Kind::LINE, {}, true},
          {missile, Kind::MISSILE, BoardState::instance().isDoubleMissile() ? "dualrocket" : ""},
          {dyeGo, Kind::DYE},
          {dyeStarGo, Kind::DYE, "dyestar"},
          {pow, Kind::POW},
          {darts, Kind::DARTS},
          {flyTNT, Kind::FLYTNT}})
        if (SpriteRenderer* sprite = spriteOf(part.object))
            sprite->picture = JewelPictures::jewelPicture(look, part.kind, part.name, part.horizontal);
}

void Jewel::collectRenderers() {
    renderers_.clear();
    for (Renderer* renderer : object().getAllInChildren<Renderer>(true)) renderers_.push_back(renderer);
}

// As a fresh piece of its colour looks.
void Jewel::resetLook() {
    for (const Ref<Object>& part : {bomb, horizontalLine, verticalLine, missile, dyeGo, pow, darts, flyTNT,
                                    orbBarEffect, hintGlow, twinkleEffect, iceShell})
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
    for (const Ref<Object>& part : {jewelPicture, dyeGo, missile, pow, flyTNT})
        if (Object* picture = part.get()) picture->setLocalScale({1, 1});
    if (Object* picture = darts.get()) picture->setLocalScale({0.8f, 0.8f});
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
    const Block* block = column >= 0 ? askLevel(&Level::blockAt, column, row) : nullptr;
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

void Jewel::onTeleport(GameEnum::Direction8 dir, Vec3 targetPos) {
    movingAtCell = false;
    setSpriteMaskInteraction(MaskInteraction::outside);
    maskSequence_ = start(waitBehindMask(dir, targetPos));
}

Sequence Jewel::waitBehindMask(GameEnum::Direction8 dir, Vec3 targetPos) {
    const Cell step = stepOf(dir);
    co_await until([&] {
        const Vec3 left = targetPos - object().position();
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
    const std::string_view outline = outlineOf(*this);
    if (SpriteRenderer* light = spriteOf(hintGlow)) light->picture = Picture(concat("jewelTips_", outline));
    show(hintGlow, !outline.empty());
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
