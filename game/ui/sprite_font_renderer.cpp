#include "game/ui/sprite_font_renderer.h"

#include "platform/scene/world.h"

namespace game {

DESCRIBE(SpriteFontRenderer) {
    c.field("spriteAtlas", &SpriteFontRenderer::spriteAtlas);
    c.field("renderSortingOrder", &SpriteFontRenderer::renderSortingOrder);
    c.field("renderSortingLayer", &SpriteFontRenderer::renderSortingLayer);
    c.field("spacing", &SpriteFontRenderer::spacing);
}

void SpriteFontRenderer::displayNumber(int number, Color color) {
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
        sprite.picture = Picture(spriteAtlas + digits[i]);
        sprite.color = color;
        sprite.object().setLocalPosition(Vec2{first + spacing * float(i), 0});
    }
}

}  // namespace game
