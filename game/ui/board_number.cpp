#include "game/ui/board_number.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(BoardNumber) {
    c.field("pictures", &BoardNumber::pictures);
    c.field("renderSortingOrder", &BoardNumber::renderSortingOrder);
    c.field("renderSortingLayer", &BoardNumber::renderSortingLayer);
    c.field("spacing", &BoardNumber::spacing);
}

void BoardNumber::displayNumber(int number, Color color) {
    const std::string digits = std::to_string(number);
    while (digits_.size() < digits.size()) {
        Object& digit = createObject("Digit", &object());
        digit.setViewLayer(object().viewLayer());
        auto& sprite = digit.add<SpriteRenderer>();
        sprite.order = renderSortingOrder;
        sprite.layer = sortingLayer(renderSortingLayer);
        digits_.push_back(&sprite);
    }
    const float first = -spacing * float(digits.size() - 1) / 2;
    for (size_t i = 0; i < digits_.size(); ++i) {
        SpriteRenderer& sprite = *digits_[i];
        sprite.object().setActive(i < digits.size());
        if (i >= digits.size()) continue;
        sprite.picture = Picture(pictures + digits[i]);
        sprite.color = color;
        sprite.object().setLocalPosition(Vec2{first + spacing * float(i), 0});
    }
}

}  // namespace game
