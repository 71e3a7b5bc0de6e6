#include "game/tutorials/hint_hand.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/scene/world.h"

namespace game {

namespace {

constexpr float hintTime = 2.5f;
constexpr float outlineTime = 3;

}  // namespace

DESCRIBE(HintHand) {
    c.field("HandSprite", &HintHand::HandSprite_);
    c.field("ArrowSprite", &HintHand::ArrowSprite_);
    c.field("ArrowHandSprite", &HintHand::ArrowHandSprite_);
    c.field("anim", &HintHand::anim_);
}

const EventTable<HintHand> HintHand::events = {
    {"EVENT_HINTHAND_SHOWHINT", &HintHand::showIdleHint},
    {"EVENT_HINTHAND_CLOSEHINT", &HintHand::closeIdleHint},
};

void HintHand::onCreate() {
    events.registerFor(*this);
    current = this;
}

void HintHand::onDestroy() { events.unregisterFor(*this); }

void HintHand::onDisable() {
    lower();
    removeOutline();
}

void HintHand::showIdleHint(const Payload& payload) {
    const auto hint = payload[0].as<Match>();
    if (!hint) return;
    ShowHint(*hint, true, false, false);
    constexpr int square = 4;  // says enough by itself
    if (hint->length != square) outline(*hint);
}

void HintHand::closeIdleHint(const Payload&) {
    showPictures(false, false);
    removeOutline();
}

void HintHand::showPictures(bool hand, bool arrow) {
    if (HandSprite_) HandSprite_->setActive(hand);
    if (ArrowSprite_) ArrowSprite_->object().setActive(arrow);
}

void HintHand::ShowTap(Vec2 location, float rotation, bool changePic) {
    if (changePic && ArrowSprite_) ArrowSprite_->picture = ArrowHandSprite_;
    showPictures(false, true);
    object().setPosition(location);
    object().setRotation(rotation);
}

void HintHand::lower() {
    for (const auto& jewel : raised_)
        if (jewel) jewel->UpdateSortingOrder_Hint(false), jewel->HideTipes();
    raised_.clear();
}

void HintHand::ShowHint(const Match& hint, bool AutoHide, bool HideHand, bool loop) {
    const auto piece = [&](int index) -> Kw_Jewel* {
        return index < int(hint.jewels.size()) ? hint.jewels[size_t(index)].get() : nullptr;
    };
    lower();
    for (int i = 0; i < hint.length; ++i) {
        Kw_Jewel* jewel = piece(i);
        if (!jewel || (i == 1 && hint.length != 2)) continue;  // the second piece only makes room
        jewel->UpdateSortingOrder_Hint(true);
        raised_.push_back(jewel);
    }
    if (piece(0) && piece(1)) nudge(*piece(0), *piece(1));

    showPictures(false, false);
    if (tutorial) {
        showPictures(!HideHand, false);
        placeAt(hint);
    }
    hiding_.stop();
    if (AutoHide) hiding_ = start(hideLater());
    loop_.stop();
    if (loop) loop_ = start(repeat(hint, AutoHide, HideHand));
}

Sequence HintHand::hideLater() {
    co_await seconds(hintTime);
    Destroy();
}

Sequence HintHand::repeat(Match hint, bool AutoHide, bool HideHand) {
    co_await seconds(hintTime);
    ShowHint(hint, AutoHide, HideHand, true);
}

void HintHand::nudge(Kw_Jewel& jewel, const Kw_Jewel& other) {
    const KwVector2Int way = other.GetCurPos() - jewel.GetCurPos();
    if (std::abs(way.x) > 1 || std::abs(way.y) > 1) return;
    jewel.SetJewelTipsAni();
    if (way.x != 0)
        jewel.PlayAni(way.x > 0 ? "JewelTipsMove_Right" : "JewelTipsMove_Left");
    else if (way.y != 0)
        jewel.PlayAni(way.y > 0 ? "JewelTipsMove_Up" : "JewelTipsMove_Down");
}

// The hand lies on the first piece and points from it to the second.
void HintHand::placeAt(const Match& hint) {
    struct Pose {
        float rotation;
        Vec2 scale;
        float handRotation;
        Vec2 handScale;
        bool handInWorld = false;  // its rotation doesn't count from that of the whole
    };
    constexpr Pose right{0, {1, 1}, 45, {1, 1}}, left{0, {-1, 1}, 225, {-1, -1}},
        down{90, {-1, 1}, 45, {-1, 1}, true}, up{270, {-1, 1}, -135, {-1, 1}};
    const auto take = [&](const Kw_Jewel& jewel, const Pose& pose) {
        object().setPosition(jewel.object().position());
        object().setLocalRotation(pose.rotation);
        object().setLocalScale(pose.scale);
        if (!HandSprite_) return;
        HandSprite_->setLocalScale(pose.handScale);
        pose.handInWorld ? HandSprite_->setRotation(pose.handRotation)
                         : HandSprite_->setLocalRotation(pose.handRotation);
    };
    if (hint.length >= 2 && hint.jewels[0] && hint.jewels[1]) {
        const Vec3 from = hint.jewels[0]->object().position(), to = hint.jewels[1]->object().position();
        if (anim_) anim_->play("swipe");
        if (from.x != to.x)
            take(*hint.jewels[0], from.x < to.x ? right : left);
        else if (from.y != to.y)
            take(*hint.jewels[0], from.y > to.y ? down : up);
    } else if (hint.length == 1 && hint.jewels.size() == 1 && hint.jewels[0]) {
        hint.jewels[0]->SetJewelTipsAni();
        take(*hint.jewels[0], right);
        if (anim_) anim_->play("tap");
    }
}

void HintHand::outline(const Match& hint) {
    removeOutline();
    std::vector<Vec3> pieces;
    for (const auto& jewel : hint.jewels)
        if (jewel) pieces.push_back(jewel->object().position());
    const auto hasPiece = [&](Vec3 place) {
        return std::any_of(pieces.begin(), pieces.end(), [&](Vec3 piece) {
            return std::abs(piece.x - place.x) < 0.01f && std::abs(piece.y - place.y) < 0.01f;
        });
    };
    for (Vec3 piece : pieces)
        for (Vec3 side : {Vec3{0, 1}, Vec3{0, -1}, Vec3{-1, 0}, Vec3{1, 0}}) {
            if (hasPiece(piece + side)) continue;
            Object* edge = clone(EngineAssetManager::Instance().GetPrefab("MatchHintTips"), &object());
            if (!edge) return;
            edge->setPosition(piece + side * 0.5f);
            edge->setRotation(side.x != 0 ? 90 : 0);
            edge->setActive(true);
            edges_.push_back(edge);
        }
    showPictures(false, false);
    outlineEnd_.stop();
    outlineEnd_ = start(removeOutlineLater());
}

Sequence HintHand::removeOutlineLater() {
    co_await seconds(outlineTime);
    removeOutline();
}

void HintHand::removeOutline() {
    for (const auto& edge : edges_) destroy(edge.get());
    edges_.clear();
}

}  // namespace game
