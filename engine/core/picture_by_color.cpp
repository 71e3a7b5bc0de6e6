#include "engine/core/picture_by_color.h"

namespace engine {

DESCRIBE(PictureByColor) {
    c.field("render", &PictureByColor::render);
    c.field("sprites", &PictureByColor::sprites);
}

void PictureByColor::changeSprite(PieceColor color) {
    const size_t picture = size_t(plainOr(color, PieceColor::blue));
    if (render && picture < sprites.size()) render->picture = sprites[picture];
}

}  // namespace engine
