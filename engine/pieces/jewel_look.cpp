// Pictures, clips and drawing order of pieces.
#include "engine/core/item_type.h"
#include "engine/core/triple_asset_manager.h"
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
std::string_view outlineOf(const Kw_Jewel& piece) {
    switch (piece.GetJewelPowerUp()) {
        case Kind::LINE:
            return piece.Horizontal ? "line2" : "line";
        case Kind::BOMB:
            return "boom";
        case Kind::WIND_MILL:
            return "windmill";
        case Kind::MISSILE:
            return KwMapData::Instance().isDoubleMissile() ? "dualrocket" : "rocket";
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
            return GameEnumFunc::IsJewelColor(piece.color) ? std::string_view(piece.color) : "";
    }
}

}  // namespace

void Kw_Jewel::UpdatePic() {
    if (!GameEnumFunc::IsJewelColor(color)) return;  // its template's own pictures
    const GameEnum::jewelColor look = GameEnumFunc::colorStrToEnum(color);
    struct Part {
        const Ref<Object>& object;
        Kind kind;
        std::string_view name = {};
        bool horizontal = false;
    };
    for (const Part& part :
         {Part{JewelPic, Kind::NONE},
          {Gold, Kind::BOMB},
          {VerticalSilver, Kind::LINE},
          {HorizontalSilver, Kind::LINE, {}, true},
          {missile, Kind::MISSILE, KwMapData::Instance().isDoubleMissile() ? "dualrocket" : ""},
          {dyeGo, Kind::DYE},
          {dyeStarGo, Kind::DYE, "dyestar"},
          {pow, Kind::POW},
          {darts, Kind::DARTS},
          {flyTNT, Kind::FLYTNT}})
        if (SpriteRenderer* sprite = spriteOf(part.object))
            sprite->picture = TripleAssetManager::GetJewelSprite(look, part.kind, part.name, part.horizontal);
}

void Kw_Jewel::ResetRenderList() {
    renderers_.clear();
    for (Renderer* renderer : object().getAllInChildren<Renderer>(true)) renderers_.push_back(renderer);
}

// As a fresh piece of its colour looks.
void Kw_Jewel::resetLook() {
    for (const Ref<Object>& part : {Gold, HorizontalSilver, VerticalSilver, missile, dyeGo, pow, darts,
                                    flyTNT, OrbBarEffect, Tips, Twinkle, IceShell})
        hide(part);
    SetJewelPicVisiable(powerUp_ == 0);
    show(Windwill, true);

    glow_.stop();
    fade_.stop();
    if (SpriteRenderer* picture = spriteOf(JewelPic)) {
        picture->intensity = 1;
        picture->color.a = 1;
    }
    ResetScale();
    UpdateSortingOrder_Hint(false);
    SetSpriteMaskInteraction(MaskInteraction::none);
    PlayResetAni();
}

// Each piece in its turn, so that somewhere on a resting board a star shines every half second.
void Kw_Jewel::twinkle() {
    constexpr int64_t every = 40 * 60;
    if ((gameClock().frame() + int64_t(id) * 1013) % every != 0) return;
    if (Object* star = Twinkle.get(); star && powerUp_ == 0) star->setActive(true);
}

void Kw_Jewel::SetJewelPicVisiable(bool visible) { show(JewelPic, visible); }

void Kw_Jewel::ResetScale() {
    object().setLocalScale({1, 1});
    for (const Ref<Object>& part : {JewelPic, dyeGo, missile, pow, flyTNT})
        if (Object* picture = part.get()) picture->setLocalScale({1, 1});
    if (Object* picture = darts.get()) picture->setLocalScale({0.8f, 0.8f});
}

void Kw_Jewel::PlayAni(std::string_view clip) {
    ClipPlayer* player = JewelTipsAni.get();
    if (!player) return;
    player->stop();
    if (player->has(clip)) player->play(clip);
}

void Kw_Jewel::UpdateSortingOrder_Hint(bool isbeyond_hint) {
    const SortingLayer layer = isbeyond_hint ? SortingLayer::Effect : SortingLayer::Cage;
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->layer = layer;
    if (!game().IsGameManagerNull() && column >= 0)
        push("EVENT_SET_BLOCKSORTINGLAYER", column, row, GameEnum::itemType::CHAIN, layerName(layer));
}

void Kw_Jewel::SetJewelMaxAni() {
    PlayResetAni();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order < raised / 2)
            renderer->order += raised;
}

void Kw_Jewel::ResetJewelMaxAniTips() {
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get(); renderer && renderer->order >= raised / 2)
            renderer->order -= raised;
}

void Kw_Jewel::SetSpriteMaskInteraction(MaskInteraction interaction) {
    maskSequence_.stop();
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = interaction;
}

void Kw_Jewel::OnTeleport(GameEnum::moveDir dir, Vec3 targetPos) {
    movingAtCell = false;
    SetSpriteMaskInteraction(MaskInteraction::outside);
    maskSequence_ = start(waitBehindMask(dir, targetPos));
}

Sequence Kw_Jewel::waitBehindMask(GameEnum::moveDir dir, Vec3 targetPos) {
    const KwVector2Int step = stepOf(dir);
    co_await until([&] {
        const Vec3 left = targetPos - object().position();
        return left.x * float(step.x) + left.y * float(step.y) <= 0;
    });
    for (const Ref<Renderer>& ref : renderers_)
        if (Renderer* renderer = ref.get()) renderer->maskInteraction = MaskInteraction::none;
}

void Kw_Jewel::SpawnEffect() { start(fadeAway()); }

Sequence Kw_Jewel::fadeAway() {
    constexpr float time = 0.2f;
    if (SpriteRenderer* picture = object().getInChildren<SpriteRenderer>()) fade_ = fadeTo(*picture, 0, time);
    co_await seconds(time);
    if (SpriteRenderer* picture = object().getInChildren<SpriteRenderer>()) picture->color.a = 1;
    object().setActive(false);
}

void Kw_Jewel::glow(bool on, float rate) {
    constexpr float brightest = 1.15f;
    SpriteRenderer* picture = spriteOf(JewelPic);
    if (!picture || !isNormal()) return;
    const float goal = on ? brightest : 1;
    glow_.stop();
    glow_ = change(*picture, &SpriteRenderer::intensity, goal, std::abs(goal - picture->intensity) / rate)
                .ease(Ease::linear);
}

void Kw_Jewel::SetJewelTipsAni() {
    PlayAni("JewelTipsNew_A");
    glow(true, hintGlowRate);
    const std::string_view outline = outlineOf(*this);
    if (SpriteRenderer* light = spriteOf(Tips)) light->picture = Picture(concat("jewelTips_", outline));
    show(Tips, !outline.empty());
    hintSequence_.stop();
    hintSequence_ = start(endHint());
}

Sequence Kw_Jewel::endHint() {
    constexpr float time = 2.1f;
    co_await seconds(time);
    hide(Tips);
    glow(false, hintGlowRate);
}

void Kw_Jewel::HideTipes() {
    if (!hintSequence_.running()) return;
    hintSequence_.stop();
    PlayResetAni();
    hide(Tips);
    glow(false, hintGlowRate);
}

}  // namespace engine
