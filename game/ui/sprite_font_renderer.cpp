#include "game/ui/sprite_font_renderer.h"

#include "platform/scene/world.h"

namespace game {

DESCRIBE(SpriteFontRenderer) {
    c.field("SpriteAtlas", &SpriteFontRenderer::SpriteAtlas);
    c.field("RenderSortingOrder", &SpriteFontRenderer::RenderSortingOrder);
    c.field("RenderSortingLayer", &SpriteFontRenderer::RenderSortingLayer);
    c.field("Spacing", &SpriteFontRenderer::Spacing);
}

void SpriteFontRenderer::DisplayNumber(int number, Color color) {
    const std::string digits = std::to_string(number);
    while (_cachedDigits.size() < digits.size()) {
        Object& digit = createObject("Digit", &object());
        digit.setViewLayer(object().viewLayer());
        auto& sprite = digit.add<SpriteRenderer>();
        sprite.order = RenderSortingOrder;
        sprite.layer = sortingLayer(RenderSortingLayer);
        _cachedDigits.push_back(&sprite);
    }
    const float first = -Spacing * float(digits.size() - 1) / 2;
    for (size_t i = 0; i < _cachedDigits.size(); ++i) {
        SpriteRenderer& sprite = *_cachedDigits[i];
        sprite.object().setActive(i < digits.size());
        if (i >= digits.size()) continue;
        sprite.picture = Picture(SpriteAtlas + digits[i]);
        sprite.color = color;
        sprite.object().setLocalPosition(Vec2{first + Spacing * float(i), 0});
    }
}

}  // namespace game
