#include "platform/drawing/text.h"

#include <cmath>

#include "platform/drawing/fonts.h"
#include "platform/drawing/painter.h"
#include "platform/drawing/text_layout.h"

namespace platform {

namespace {

TextTranslation translate = nullptr;
uint32_t translations = 0;  // how often it was set

}  // namespace

void setTextTranslation(TextTranslation translation) {
    translate = translation;
    ++translations;
}

std::string translated(std::string_view text) { return translate ? translate(text) : std::string(text); }

// What was worked out for the last picture, with what it was worked out from.
struct TextLayout {
    uint32_t translation = 0;
    FontName font;
    bool rich = false;
    float markSize = 0;
    ShapedText shaped;

    float size = 0, minSize = 0;
    TextRoom room;
    TextLines lines;

    float wantedPixels = 0;  // the size of letters on the screen
    int drawnPixels = 0;     // and that at which they were drawn for it
    int moving = 0;          // pictures in a row for which it has changed

    bool fitPixels(float wanted);
};

// While the size on the screen changes, letters drawn before are scaled; once it rests they are drawn sharp,
// which is the answer. Where it never rests, as on a card that pulses, they are drawn twice as large as they
// are shown, since that is what scaling keeps clear.
bool TextLayout::fitPixels(float wanted) {
    constexpr int longMotion = 20;
    const bool resting = wanted == wantedPixels || drawnPixels == 0;
    moving = resting ? 0 : moving + 1;
    const float share = moving >= longMotion ? 2 : 1;
    const float ratio = wanted * share / float(std::max(drawnPixels, 1));
    if (resting || moving == longMotion || ratio < 0.6f || ratio > 1.7f)
        drawnPixels = std::clamp(int(wanted * share + 0.5f), 1, 400);
    wantedPixels = wanted;
    return resting;
}

DESCRIBE(Text) {
    c.property("text", &Text::text, &Text::setText);
    c.field("font", &Text::font);
    c.field("size", &Text::size);
    c.field("align", &Text::align,
            {{"topLeft", int64_t(TextAlign::topLeft)},
             {"top", int64_t(TextAlign::top)},
             {"topRight", int64_t(TextAlign::topRight)},
             {"left", int64_t(TextAlign::left)},
             {"center", int64_t(TextAlign::center)},
             {"right", int64_t(TextAlign::right)},
             {"bottomLeft", int64_t(TextAlign::bottomLeft)},
             {"bottom", int64_t(TextAlign::bottom)},
             {"bottomRight", int64_t(TextAlign::bottomRight)}});
    c.field("wrap", &Text::wrap);
    c.field("bestFit", &Text::bestFit);
    c.field("minSize", &Text::minSize);
    c.field("lineSpacing", &Text::lineSpacing);
    c.field("rich", &Text::rich);
    c.field("outline", &Text::outline);
    c.field("outlineColor", &Text::outlineColor);
    c.field("shadow", &Text::shadow);
    c.field("shadowColor", &Text::shadowColor);
}

Text::Text() : layout_(new TextLayout) {}
Text::~Text() = default;

void Text::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    layout_->shaped.words.clear();
}

std::string Text::shownText() const { return translated(text_); }

const TextLayout& Text::layout() const {
    TextLayout& now = *layout_;
    const FontName shownFont = font ? font : defaultFont();
    const float markSize = rich ? size : 0;
    if (now.shaped.words.empty() || !(now.font == shownFont) || now.rich != rich ||
        now.markSize != markSize || now.translation != translations) {
        now.translation = translations;
        now.font = shownFont;
        now.rich = rich;
        now.markSize = markSize;
        now.shaped = ShapedText::of(shownText(), shownFont, rich, markSize);
        now.size = 0;
    }
    const Rect rect = localRect();
    const TextRoom room{rect.w, rect.h, wrap, lineSpacing};
    const float least = bestFit ? std::min(minSize, size) : size;
    if (now.size != size || now.minSize != least || !(now.room == room)) {
        now.size = size;
        now.minSize = least;
        now.room = room;
        now.lines = fitLines(now.shaped, size, least, room);
        if (align == TextAlign::center) now.lines = evenLines(now.shaped, std::move(now.lines), room);
    }
    return now;
}

float Text::shownSize() const { return layout().lines.size; }

Rect Text::shownRect() const {
    const TextLines& lines = layout().lines;
    const Rect room = localRect();
    const Vec2 size{lines.width(), lines.height(lineSpacing)};
    const int column = int(align) % 3, row = int(align) / 3;
    return {room.x + (room.w - size.x) * float(column) / 2, room.y + (room.h - size.y) * float(2 - row) / 2,
            size.x, size.y};
}

float Text::preferredWidth() const { return breakLines(layout().shaped, size, {}).width(); }

float Text::preferredHeight() const {
    const TextLayout& now = layout();
    return breakLines(now.shaped, size, {now.room.width, 0, wrap}).height(lineSpacing);
}

void Text::draw(Painter& painter) {
    if (text_.empty()) return;
    layout();
    TextLayout& now = *layout_;
    const ShapedText& text = now.shaped;
    const float letters = now.lines.size;

    const float scale = painter.pixelScale();
    const bool sharp = now.fitPixels(letters * scale) && painter.upright();
    const float unit = sharp ? 1 / scale : letters / float(now.drawnPixels);  // of a drawn pixel

    const Rect rect = localRect();
    const int column = int(align) % 3, row = int(align) / 3;
    const float height = now.lines.height(lineSpacing);
    const float top = rect.top() - (rect.h - height) * float(row) / 2;
    // Capitals stand in the middle of their line.
    const float baseline = (TextLines::lineHeight + capitalHeight(now.font)) / 2;

    const auto drawLetters = [&](Vec2 shift, float border, bool styled) {
        const Color tint = painter.color();
        size_t style = 0;
        for (size_t l = 0; l < now.lines.lines.size(); ++l) {
            const TextLines::Line& line = now.lines.lines[l];
            const float left = rect.x + (rect.w - line.width * letters) * float(column) / 2;
            const float down = top - letters * (float(l) * TextLines::lineHeight * lineSpacing + baseline);
            const Vec2 start = sharp ? painter.onPixel(Vec2{left, down} + shift) : Vec2{left, down} + shift;
            float pen = 0;
            for (int w = line.firstWord; w < line.endWord; ++w) {
                for (int g = text.words[w].firstGlyph; g < text.words[w].endGlyph; ++g) {
                    while (style + 1 < text.styles.size() && text.styles[style + 1].firstGlyph <= g) ++style;
                    const ShapedText::Style& look = text.styles[style];
                    const ShapedGlyph& glyph = text.glyphs[g];
                    const int pixels = std::max(1, int(float(now.drawnPixels) * look.scale + 0.5f));
                    const GlyphPicture& picture = glyphPicture(glyph.face, glyph.glyph, pixels, border);
                    if (picture.texture >= 0) {
                        Vec2 at = (Vec2{pen, 0} + glyph.offset * look.scale) * letters;
                        if (sharp) at = {std::round(at.x / unit) * unit, std::round(at.y / unit) * unit};
                        at += start;
                        if (styled && look.colored)
                            painter.setColor(look.color.withAlpha(look.color.a * tint.a));
                        else if (styled)
                            painter.setColor(tint);
                        painter.texture(picture.texture, picture.part,
                                        {at.x + picture.place.x * unit, at.y + picture.place.y * unit,
                                         picture.place.w * unit, picture.place.h * unit});
                    }
                    pen += glyph.advance * look.scale;
                }
                pen += text.words[w].space;
            }
        }
        painter.setColor(tint);
    };

    const Color tint = painter.color();
    const float border = outline * float(now.drawnPixels) / letters;
    if (!(shadow == Vec2{})) {
        painter.setColor(shadowColor.withAlpha(shadowColor.a * tint.a));
        drawLetters(shadow, border, false);
    }
    if (outline > 0) {
        const float light = 0.3f * outlineColor.r + 0.59f * outlineColor.g + 0.11f * outlineColor.b;
        const Color around = grey ? Color{light, light, light, outlineColor.a} : outlineColor;
        painter.setColor(around.withAlpha(around.a * tint.a));
        drawLetters({}, border, false);
    }
    painter.setColor(tint);
    useGradient(painter, {rect.x, top - height, rect.w, height});
    drawLetters({}, 0, true);
}

}  // namespace platform
