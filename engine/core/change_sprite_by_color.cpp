#include "engine/core/change_sprite_by_color.h"

#include "engine/core/enum_facts.h"

namespace engine {

DESCRIBE(ChangeSpriteByColor) {
    c.field("render", &ChangeSpriteByColor::render);
    c.field("sprites", &ChangeSpriteByColor::sprites);
}

void ChangeSpriteByColor::changeSprite(GameEnum::JewelColor color) {
    if (render && int(color) < int(sprites.size())) render->picture = sprites[int(color)];
}

void ChangeSpriteByColor::changeSprite(std::string_view colorStr) {
    struct Word {
        std::string_view word;
        int sprite;
        float rotation;
    };
    static constexpr Word words[] = {{"missile", 5, -45}, {"lineH", 6, 90}, {"lineV", 6, 0}, {"bomb", 7, 0}};
    object().setLocalRotation(0);
    for (const Word& word : words) {
        if (word.word != colorStr || word.sprite >= int(sprites.size())) continue;
        if (render) render->picture = sprites[word.sprite];
        object().setLocalRotation(word.rotation);
        return;
    }
    changeSprite(EnumFacts::colorByName(colorStr));
}

}  // namespace engine
