#include "platform/drawing/digit_text.h"

#include "platform/drawing/painter.h"

namespace platform {

DESCRIBE(DigitText) {
    c.property("text", &DigitText::text, &DigitText::setText);
    c.property("prefix", &DigitText::prefix, &DigitText::setPrefix);
    c.field("height", &DigitText::height);
    c.field("spacing", &DigitText::spacing);
}

void DigitText::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    findPictures();
}

void DigitText::setNumber(int64_t number) { setText(std::to_string(number)); }

void DigitText::setPrefix(std::string_view prefix) {
    if (prefix == prefix_) return;
    prefix_ = prefix;
    findPictures();
}

void DigitText::findPictures() {
    pictures_.clear();
    for (const char character : text_) pictures_.emplace_back(prefix_ + character);
}

Vec2 DigitText::preferredSize() const {
    const float high = height > 0 ? height : localRect().h;
    float width = spacing * (float(pictures_.size()) - 1);
    for (const Picture picture : pictures_) {
        const Vec2 size = Pictures::shared().info(picture).size;
        width += high * size.x / size.y;
    }
    return {std::max(width, 0.0f), high};
}

void DigitText::draw(Painter& painter) {
    const Vec2 whole = preferredSize(), middle = localRect().center();
    Rect where{middle.x - whole.x / 2, middle.y - whole.y / 2, 0, whole.y};
    useGradient(painter, {where.x, where.y, whole.x, whole.y});
    for (const Picture picture : pictures_) {
        const PictureInfo& info = Pictures::shared().info(picture);
        where.w = whole.y * info.size.x / info.size.y;
        painter.picture(info, where);
        where.x += where.w + spacing;
    }
}

}  // namespace platform
