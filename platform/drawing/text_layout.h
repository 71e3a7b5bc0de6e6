// Breaks a text into words and lines and finds the size at which it fits. Used by Text.
#pragma once

#include <string_view>
#include <vector>

#include "platform/drawing/glyphs.h"

namespace platform {

// The text as it is at size 1, before anything is known of the room for it.
struct ShapedText {
    struct Word {
        int firstGlyph, endGlyph;
        float width;
        float space;   // after it, when the line goes on
        bool lineEnd;  // a line break follows
        bool partEnd;  // a comma or the like follows, in a script without spaces
    };
    struct Style {
        int firstGlyph = 0;  // from here on
        float scale = 1;
        bool colored = false;  // else the text's own colour
        Color color;
    };
    std::vector<ShapedGlyph> glyphs;
    std::vector<Word> words;
    std::vector<Style> styles;  // at least one

    // `size` is that of the whole text, for <size=..> marks. Marks are read only where `rich` is set.
    static ShapedText of(std::string_view text, FontName font, bool rich, float size);
};

// In scripts without spaces, lines don't part these, which stand between spaces.
void setWholeWords(std::string_view words);

struct TextLines {
    struct Line {
        int firstWord, endWord;
        float width;  // at size 1
    };
    float size = 0;
    std::vector<Line> lines;

    float width() const;  // at its size
    float height(float lineSpacing) const {
        return size * lineHeight * (1 + float(lines.size() - 1) * lineSpacing);
    }

    static constexpr float lineHeight = 1.2f;
};

struct TextRoom {
    float width = 0;  // none when 0: one line for each line of the text
    float height = 0;
    bool wrap = true;
    float lineSpacing = 1;
    bool operator==(const TextRoom&) const = default;
};

// At `size`, or at the largest size from `minSize` on at which all of it is inside the room.
TextLines breakLines(const ShapedText& text, float size, const TextRoom& room);
TextLines fitLines(const ShapedText& text, float size, float minSize, const TextRoom& room);
// No more lines than these, but as even in length as possible: no word is left alone on the last one. Two
// lines of a script without spaces part at a comma where that isn't far from their middle.
TextLines evenLines(const ShapedText& text, TextLines lines, const TextRoom& room);

}  // namespace platform
