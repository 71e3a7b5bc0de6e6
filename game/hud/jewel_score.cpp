#include "game/hud/jewel_score.h"

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "platform/input/input.h"

namespace game {

using engine::PieceColor;

DESCRIBE(JewelScore) { c.field("colors", &JewelScore::colors_).field("digits", &JewelScore::digits_); }

void JewelScore::setScore(int score, PieceColor color) {
    const auto kind = size_t(color);
    digits_->displayNumber(score, kind < colors_.size() ? colors_[kind] : Color());
}

// It is never in the way of the next move.
void JewelScore::onUpdate() {
    const Input& input = Input::shared();
    const bool touched = std::ranges::count(input.touches(), TouchPhase::began, &Touch::phase) > 0;
    const bool landed = engine::liveLevel().isAtRest();
    if (landed || touched || input.wentDown(MouseButton::left)) object().setActive(false);
}

bool ClearedScores::Sum::touches(Vec2 place) const {
    constexpr float near = 2.1f;  // a blast reaches its cells in any order
    return place.x >= low.x - near && place.x <= high.x + near && place.y >= low.y - near &&
           place.y <= high.y + near;
}

void ClearedScores::add(int score, Vec2 place, PieceColor color) {
    const PieceColor kind = plainOr(color, PieceColor::none);
    auto sum = std::ranges::find_if(sums_, [&](const Sum& known) { return known.touches(place); });
    if (sum == sums_.end()) sum = sums_.insert(sum, {kind, 0, place, place});
    if (sum->color != kind) sum->color = PieceColor::none;
    sum->score += score;
    sum->low = {std::min(sum->low.x, place.x), std::min(sum->low.y, place.y)};
    sum->high = {std::max(sum->high.x, place.x), std::max(sum->high.y, place.y)};
}

void ClearedScores::show() {
    for (const Sum& sum : sums_) {
        Object* label = engine::AssetPool::instance().take("JewelScore", true);
        if (!label) continue;
        label->setPosition((sum.low + sum.high) / 2);
        label->get<JewelScore>()->setScore(sum.score, sum.color);
        label->setActive(true);
    }
    sums_.clear();
}

}  // namespace game
