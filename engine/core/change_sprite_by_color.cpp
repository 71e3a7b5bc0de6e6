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

void ChangeSpriteByColor::changeSprite(std::string_view colorName) {
    changeSprite(EnumFacts::colorByName(colorName));
}

}  // namespace engine
