#include "platform/drawing/sprite_renderer.h"

#include "platform/drawing/painter.h"
#include "platform/drawing/picture_modes.h"

namespace platform {

const Choices& pictureModes() {
    static const Choices modes{{"simple", int64_t(PictureMode::simple)},
                               {"sliced", int64_t(PictureMode::sliced)},
                               {"tiled", int64_t(PictureMode::tiled)}};
    return modes;
}

DESCRIBE(SpriteRenderer) {
    c.field("picture", &SpriteRenderer::picture);
    c.field("size", &SpriteRenderer::size);
    c.field("mode", &SpriteRenderer::mode, pictureModes());
    c.field("flipX", &SpriteRenderer::flipX);
    c.field("flipY", &SpriteRenderer::flipY);
}

Vec2 SpriteRenderer::drawnSize() const {
    if (size.x > 0 && size.y > 0) return size;
    return picture ? Pictures::shared().info(picture).size / unitsPerWorldUnit : Vec2{};
}

Rect SpriteRenderer::localRect() const {
    if (!picture) return {};
    const Vec2 shown = drawnSize();
    const Vec2 pivot = Pictures::shared().info(picture).pivot * shown;
    return {-pivot.x, -pivot.y, shown.x, shown.y};
}

Rect SpriteRenderer::bounds() const { return boundsOf(object(), localRect()); }

void SpriteRenderer::draw(Painter& painter) {
    if (!picture) return;
    const PictureInfo& info = Pictures::shared().info(picture);
    if (flipX || flipY) {
        Object::Matrix m = object().matrix();
        if (flipX) m = {-m.a, -m.b, m.c, m.d, m.tx, m.ty, m.tz};
        if (flipY) m = {m.a, m.b, -m.c, -m.d, m.tx, m.ty, m.tz};
        painter.setSpace(m);
    }
    const Vec2 shown = size.x > 0 && size.y > 0 ? size : info.size / unitsPerWorldUnit;
    const Rect where{-info.pivot.x * shown.x, -info.pivot.y * shown.y, shown.x, shown.y};
    switch (mode) {
        case PictureMode::simple:
            painter.picture(info, where);
            break;
        case PictureMode::sliced:
            painter.sliced(info, where, 1 / unitsPerWorldUnit);
            break;
        case PictureMode::tiled:
            painter.tiled(info, where, 1 / unitsPerWorldUnit);
            break;
    }
}

}  // namespace platform
