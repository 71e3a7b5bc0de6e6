#include "game/tutorials/guide_hand.h"

#include "engine/core/asset_pool.h"
#include "engine/pieces/jewel.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

namespace {

constexpr float hintTime = 2.5f;
constexpr float outlineTime = 3;

}  // namespace

DESCRIBE(GuideHand) {
    c.field("handSprite", &GuideHand::handSprite_);
    c.field("arrowSprite", &GuideHand::arrowSprite_);
    c.field("arrowHandSprite", &GuideHand::arrowHandSprite_);
    c.field("clips", &GuideHand::clips_);
}

void GuideHand::onLateUpdate() {
    if (element_) object().setPosition(element_->position().xy() + beside_);
}

void GuideHand::onDisable() {
    element_ = nullptr;
    lower();
    removeOutline();
}

void GuideHand::showIdleHint(const Match& hint) {
    showHint(hint, true, false, false);
    constexpr int square = 4;  // says enough by itself
    if (hint.length != square) outline(hint);
}

void GuideHand::closeIdleHint() {
    showPictures(false, false);
    removeOutline();
}

void GuideHand::showPictures(bool hand, bool arrow) {
    if (handSprite_) handSprite_->setActive(hand);
    if (arrowSprite_) arrowSprite_->object().setActive(arrow);
}

void GuideHand::showTap(Vec2 location, float rotation, bool asHand) {
    element_ = nullptr;
    if (asHand && arrowSprite_) arrowSprite_->picture = arrowHandSprite_;
    showPictures(false, true);
    object().setPosition(location);
    object().setRotation(rotation);
}

void GuideHand::showTap(Object& element, Vec2 beside, float rotation, bool asHand) {
    showTap(element.position().xy() + beside, rotation, asHand);
    element_ = &element;
    beside_ = beside;
}

void GuideHand::lower() {
    for (const auto& jewel : raised_)
        if (jewel) jewel->look.liftOverHint(false), jewel->look.hideHint();
    raised_.clear();
}

void GuideHand::showHint(const Match& hint, bool autoHide, bool hideHand, bool loop) {
    element_ = nullptr;
    const auto piece = [&](int index) -> Jewel* {
        return index < int(hint.jewels.size()) ? hint.jewels[size_t(index)].get() : nullptr;
    };
    lower();
    for (int i = 0; i < hint.length; ++i) {
        Jewel* jewel = piece(i);
        if (!jewel || (i == 1 && hint.length != 2)) continue;  // the second piece only makes room
        jewel->look.liftOverHint(true);
        raised_.push_back(jewel);
    }
    if (piece(0) && piece(1)) nudge(*piece(0), *piece(1));

    showPictures(false, false);
    if (tutorial) {
        showPictures(!hideHand, false);
        placeAt(hint);
    }
    hiding_.stop();
    if (autoHide) hiding_ = start(hideLater());
    loop_.stop();
    if (loop) loop_ = start(repeat(hint, autoHide, hideHand));
}

Sequence GuideHand::hideLater() {
    co_await seconds(hintTime);
    destroy();
}

Sequence GuideHand::repeat(Match hint, bool autoHide, bool hideHand) {
    co_await seconds(hintTime);
    showHint(hint, autoHide, hideHand, true);
}

void GuideHand::nudge(Jewel& jewel, const Jewel& other) {
    const Cell way = other.currentCell() - jewel.currentCell();
    if (std::abs(way.x) > 1 || std::abs(way.y) > 1) return;
    jewel.look.showHint();
    if (way.x != 0)
        jewel.look.playClip(way.x > 0 ? "JewelTipsMove_Right" : "JewelTipsMove_Left");
    else if (way.y != 0)
        jewel.look.playClip(way.y > 0 ? "JewelTipsMove_Up" : "JewelTipsMove_Down");
}

// The hand lies on the first piece and points from it to the second.
void GuideHand::placeAt(const Match& hint) {
    struct Pose {
        float rotation;
        Vec2 scale;
        float handRotation;
        Vec2 handScale;
        bool handInWorld = false;  // its rotation doesn't count from that of the whole
    };
    constexpr Pose right{0, {1, 1}, 45, {1, 1}}, left{0, {-1, 1}, 225, {-1, -1}},
        down{90, {-1, 1}, 45, {-1, 1}, true}, up{270, {-1, 1}, -135, {-1, 1}};
    const auto take = [&](const Jewel& jewel, const Pose& pose) {
        object().setPosition(jewel.object().position());
        object().setLocalRotation(pose.rotation);
        object().setLocalScale(pose.scale);
        if (!handSprite_) return;
        handSprite_->setLocalScale(pose.handScale);
        pose.handInWorld ? handSprite_->setRotation(pose.handRotation)
                         : handSprite_->setLocalRotation(pose.handRotation);
    };
    if (hint.length >= 2 && hint.jewels[0] && hint.jewels[1]) {
        const Vec3 from = hint.jewels[0]->object().position(), to = hint.jewels[1]->object().position();
        if (clips_) clips_->play("swipe");
        if (from.x != to.x)
            take(*hint.jewels[0], from.x < to.x ? right : left);
        else if (from.y != to.y)
            take(*hint.jewels[0], from.y > to.y ? down : up);
    } else if (hint.length == 1 && hint.jewels.size() == 1 && hint.jewels[0]) {
        hint.jewels[0]->look.showHint();
        take(*hint.jewels[0], right);
        if (clips_) clips_->play("tap");
    }
}

void GuideHand::outline(const Match& hint) {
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
            Object* edge = clone(AssetPool::instance().templateOf("MatchHintTips"), &object());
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

Sequence GuideHand::removeOutlineLater() {
    co_await seconds(outlineTime);
    removeOutline();
}

void GuideHand::removeOutline() {
    for (const auto& edge : edges_) platform::destroy(edge.get());
    edges_.clear();
}

}  // namespace game
