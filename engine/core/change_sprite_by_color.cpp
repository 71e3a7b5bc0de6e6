#include "engine/core/change_sprite_by_color.h"

#include "engine/core/enum_facts.h"

namespace engine {

DESCRIBE(ChangeSpriteByColor) {
    c.field("render", &ChangeSpriteByColor::render);
    c.field("sprites", &ChangeSpriteByColor::sprites);
}

void ChangeSpriteByColor::changeSprite(PieceColor color) {
    const size_t picture = size_t(plainOr(color, PieceColor::blue));
    if (render && picture < sprites.size()) render->picture = sprites[picture];
}

}  // namespace engine
