// Letters: how they are arranged (see text_layout.h) and their pictures. Each letter is drawn once for each
// size that is on the screen, onto texture pages that all texts share.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/assets/asset.h"
#include "platform/base/geometry.h"

namespace platform {

// A letter in its place along a line, measured in sizes of the font.
struct ShapedGlyph {
    uint16_t face;  // which of the loaded font files
    uint32_t glyph;
    Vec2 offset;
    float advance;
};

// Arranges a piece of text without line breaks; each letter comes from the first file of the font that has
// it.
void shape(std::string_view text, FontName font, std::vector<ShapedGlyph>& glyphs);

// A letter's picture on a page.
struct GlyphPicture {
    int texture = -1;  // none for blanks
    Rect part;         // 0 to 1, y down
    Rect place;        // in pixels from its place on the line, y up
};

// `pixels` is the size of the font, `outline` widens the letter on all sides.
const GlyphPicture& glyphPicture(uint16_t face, uint32_t glyph, int pixels, float outline);

// Pages that are full begin anew. Between pictures only.
void tidyGlyphPages();

// Height of the capital letters of the font's first file, in sizes of the font.
float capitalHeight(FontName font);

}  // namespace platform
