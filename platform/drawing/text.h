// A text in the interface, in one of the fonts of fonts.h. It wraps at the width of its rectangle and is made
// smaller when it would still not fit, so that no translation overflows its button.
#pragma once

#include <memory>
#include <string>

#include "platform/assets/asset.h"
#include "platform/drawing/graphic.h"

namespace platform {

enum class TextAlign : uint8_t {
    topLeft,
    top,
    topRight,
    left,
    center,
    right,
    bottomLeft,
    bottom,
    bottomRight
};

struct TextLayout;

class Text : public Graphic {
    COMPONENT(Text, Graphic)
  public:
    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    std::string shownText() const;  // see setTextTranslation()
    float shownSize() const;        // of its letters, once they fit
    Rect shownRect() const;         // around its lines, in the object's space

    FontName font;    // none: the font of the current language
    float size = 40;  // in canvas pixels
    TextAlign align = TextAlign::center;
    bool wrap = true;
    bool bestFit = true;  // smaller letters, down to minSize, rather than leaving the rectangle
    float minSize = 12;
    float lineSpacing = 1;
    bool rich = false;  // whether <color=#rrggbb>, <color=#rrggbbaa> and <size=..> mark parts of the text

    float outline = 0;  // width, in canvas pixels
    Color outlineColor{0, 0, 0, 1};
    Vec2 shadow;  // offset, in canvas pixels; none at 0
    Color shadowColor{0, 0, 0, 0.5f};

    // At the full size: the longest line without wrapping, and the height when wrapped at the rectangle's
    // width.
    float preferredWidth() const;
    float preferredHeight() const;
    Vec2 preferredSize() const override { return {preferredWidth(), preferredHeight()}; }

    Text();
    ~Text() override;
    void draw(Painter& painter) override;

  private:
    const TextLayout& layout() const;

    std::string text_;
    mutable std::unique_ptr<TextLayout> layout_;
};

// Makes of the text that a Text was given what the player reads: code and templates can then write keys.
// Called for each new text; set it again when the answers change, and all texts on the screen follow.
using TextTranslation = std::string (*)(std::string_view text);
void setTextTranslation(TextTranslation translation);
std::string translated(std::string_view text);

}  // namespace platform
