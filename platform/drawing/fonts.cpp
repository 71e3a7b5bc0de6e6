#include "platform/drawing/fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <unordered_map>

#include "platform/base/log.h"
#include "platform/drawing/glyphs.h"
#include "platform/drawing/textures.h"
#include "platform/scene/content_check.h"

namespace platform {
namespace {

struct FontFile {
    const char* path = nullptr;
    int face = 0;    // files of East Asian fonts hold one for each language
    float size = 1;  // so that its letters are as large as those beside them
    float pen = 0;   // radius of a round pen that goes along its lines: makes it bold and soft
};

constexpr FontFile dosis{"opentype/dosis/Dosis-ExtraBold.otf"};
constexpr FontFile noto{"truetype/noto/NotoSans-Regular.ttf", 0, 0.85f, 0.038f};  // as heavy and round
constexpr FontFile asian(int face) { return {"opentype/noto/NotoSansCJK-Bold.ttc", face}; }

struct FontRow {
    const char* name;
    std::array<FontFile, 3> files;
};
constexpr FontRow fonts[] = {
    {"round", {dosis, noto, asian(2)}},       {"simplified", {dosis, asian(2), noto}},
    {"traditional", {dosis, asian(3), noto}}, {"japanese", {dosis, asian(0), noto}},
    {"korean", {dosis, asian(1), noto}},
};

const ContentCheck names(AssetKind::font, "font", [](std::string_view name) {
    return std::any_of(std::begin(fonts), std::end(fonts),
                       [&](const FontRow& row) { return row.name == name; });
});

constexpr const char* folders[] = {"/usr/share/fonts", "/usr/local/share/fonts"};

struct Face {
    FT_Face face = nullptr;  // none when the file is missing
    hb_font_t* font = nullptr;
    float unit = 1;           // of the file's measures, in sizes of the font
    float size = 1, pen = 0;  // as in FontFile
    int pixels = 0;
};

struct Page {
    int texture = 0;
    std::vector<uint8_t> alpha;
    int x = 0, y = 0, rowHeight = 0;
};
constexpr int pageSize = 1024;
constexpr size_t mostPages = 8;

struct State {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::vector<Face> faces;
    std::vector<std::pair<FontFile, uint16_t>> byFile;
    std::unordered_map<uint32_t, std::vector<uint16_t>> byName;  // faces of a font
    std::unordered_map<uint64_t, GlyphPicture> pictures;
    std::vector<std::unique_ptr<Page>> pages;
    FontName current{"round"};

    State() {
        FT_Init_FreeType(&library);
        FT_Stroker_New(library, &stroker);
    }
};

State& state() {
    static State& state = *new State;
    return state;
}

uint16_t loadFace(const FontFile& file) {
    State& all = state();
    for (const auto& [known, face] : all.byFile)
        if (std::string_view(known.path) == file.path && known.face == file.face) return face;

    Face& face = all.faces.emplace_back();
    face.size = file.size, face.pen = file.pen;
    const auto number = uint16_t(all.faces.size() - 1);
    all.byFile.emplace_back(file, number);
    for (const char* folder : folders) {
        const std::filesystem::path path = std::filesystem::path(folder) / file.path;
        if (FT_New_Face(all.library, path.c_str(), file.face, &face.face) != 0) {
            face.face = nullptr;
            continue;
        }
        hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
        hb_face_t* data = hb_face_create(blob, unsigned(file.face));
        face.font = hb_font_create(data);
        face.unit = file.size / float(hb_face_get_upem(data));
        hb_face_destroy(data);
        hb_blob_destroy(blob);
        return number;
    }
    logError("No font ", folders[0], "/", file.path, ": install the packages of packages.txt");
    return number;
}

const std::vector<uint16_t>& facesOf(FontName font) {
    State& all = state();
    if (!font) font = all.current;
    if (const auto known = all.byName.find(font.id()); known != all.byName.end()) return known->second;
    const FontRow* row = nullptr;
    for (const FontRow& candidate : fonts)
        if (font.name() == candidate.name) row = &candidate;
    if (!row) {
        logWarning("No font \"", font.name(), "\"");
        row = &fonts[0];
    }
    std::vector<uint16_t>& faces = all.byName[font.id()];
    for (const FontFile& file : row->files)
        if (file.path)
            if (const uint16_t face = loadFace(file); all.faces[face].face) faces.push_back(face);
    return faces;
}

// The next letter of a UTF-8 text; broken bytes read as U+FFFD.
char32_t nextLetter(std::string_view text, size_t& at) {
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    const uint8_t first = byte(at++);
    const int more = first < 0x80 ? 0 : first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : -1;
    if (more < 0) return 0xfffd;
    char32_t letter = more == 0 ? first : first & (0x3f >> more);
    for (int i = 0; i < more; ++i) {
        if ((byte(at) & 0xc0) != 0x80) return 0xfffd;
        letter = letter << 6 | (byte(at++) & 0x3f);
    }
    return letter;
}

Page& pageFor(int width, int height) {
    State& all = state();
    if (!all.pages.empty()) {
        Page& page = *all.pages.back();
        if (page.x + width > pageSize) {
            page.x = 0;
            page.y += page.rowHeight;
            page.rowHeight = 0;
        }
        if (page.y + height <= pageSize) return page;
    }
    Page& page = *all.pages.emplace_back(std::make_unique<Page>());
    page.alpha.resize(pageSize * pageSize);
    page.texture = Textures::shared().add(pageSize, pageSize, [&page] {
        std::vector<uint8_t> pixels;
        pixels.reserve(page.alpha.size() * 4);
        for (const uint8_t alpha : page.alpha) pixels.insert(pixels.end(), 4, alpha);
        return pixels;
    });
    return page;
}

GlyphPicture drawGlyph(Face& face, uint32_t glyph, int pixels, float outline) {
    if (face.pixels != pixels) {
        FT_Set_Pixel_Sizes(face.face, 0, FT_UInt(std::lround(float(pixels) * face.size)));
        face.pixels = pixels;
    }
    if (FT_Load_Glyph(face.face, glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return {};
    FT_Glyph shape;
    if (FT_Get_Glyph(face.face->glyph, &shape) != 0) return {};
    if (const float border = outline + face.pen * float(pixels); border > 0) {
        FT_Stroker_Set(state().stroker, FT_Fixed(border * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&shape, state().stroker, false, true);
    }
    GlyphPicture picture;
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto& bitmap = *reinterpret_cast<FT_BitmapGlyph>(shape);
        const int width = int(bitmap.bitmap.width), height = int(bitmap.bitmap.rows);
        constexpr int gap = 1;
        if (width > 0 && height > 0 && width + 2 * gap <= pageSize && height + 2 * gap <= pageSize) {
            Page& page = pageFor(width + 2 * gap, height + 2 * gap);
            const int x = page.x + gap, y = page.y + gap;
            std::vector<uint8_t> colored;
            for (int row = 0; row < height; ++row) {
                const uint8_t* from = bitmap.bitmap.buffer + row * bitmap.bitmap.pitch;
                std::copy(from, from + width, &page.alpha[size_t((y + row) * pageSize + x)]);
                for (int i = 0; i < width; ++i) colored.insert(colored.end(), 4, from[i]);
            }
            Textures::shared().update(page.texture, x, y, width, height, colored);
            page.x += width + 2 * gap;
            page.rowHeight = std::max(page.rowHeight, height + 2 * gap);
            constexpr float unit = 1.0f / pageSize;
            picture.texture = page.texture;
            picture.part = {float(x) * unit, float(y) * unit, float(width) * unit, float(height) * unit};
            picture.place = {float(bitmap.left), float(bitmap.top - height), float(width), float(height)};
        }
    }
    FT_Done_Glyph(shape);
    return picture;
}

}  // namespace

void setDefaultFont(FontName font) { state().current = font; }
FontName defaultFont() { return state().current; }

void shape(std::string_view text, FontName font, std::vector<ShapedGlyph>& glyphs) {
    const std::vector<uint16_t>& faces = facesOf(font);
    if (faces.empty()) return;
    static hb_buffer_t* const buffer = hb_buffer_create();

    const auto faceFor = [&](char32_t letter) {
        hb_codepoint_t glyph;
        for (const uint16_t face : faces)
            if (hb_font_get_nominal_glyph(state().faces[face].font, letter, &glyph)) return face;
        return faces.front();
    };
    size_t begin = 0;
    while (begin < text.size()) {
        // As far as one file reaches.
        size_t end = begin;
        const uint16_t face = faceFor(nextLetter(text, end));
        for (size_t next = end; end < text.size(); end = next)
            if (faceFor(nextLetter(text, next)) != face) break;

        hb_buffer_reset(buffer);
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(begin), int(end - begin));
        hb_buffer_guess_segment_properties(buffer);
        const Face& file = state().faces[face];
        hb_shape(file.font, buffer, nullptr, 0);
        unsigned count;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        for (unsigned i = 0; i < count; ++i) {
            // The pen widens each letter; an accent stays where it is above its own.
            const bool accent = places[i].x_advance == 0;
            const float before = accent ? -file.pen / 2 : file.pen / 2;
            glyphs.push_back(
                {face,
                 infos[i].codepoint,
                 {float(places[i].x_offset) * file.unit + before, float(places[i].y_offset) * file.unit},
                 float(places[i].x_advance) * file.unit + (accent ? 0 : file.pen)});
        }
        begin = end;
    }
}

const GlyphPicture& glyphPicture(uint16_t face, uint32_t glyph, int pixels, float outline) {
    // Outlines in quarters of a pixel.
    const auto border = uint64_t(outline * 4 + 0.5f);
    const uint64_t key = uint64_t(face) << 56 | border << 44 | uint64_t(pixels) << 32 | glyph;
    auto& pictures = state().pictures;
    if (const auto known = pictures.find(key); known != pictures.end()) return known->second;
    return pictures[key] = drawGlyph(state().faces[face], glyph, pixels, float(border) / 4);
}

void tidyGlyphPages() {
    State& all = state();
    if (all.pages.size() < mostPages) return;
    for (const auto& page : all.pages) Textures::shared().remove(page->texture);
    all.pages.clear();
    all.pictures.clear();
}

float capitalHeight(FontName font) {
    const std::vector<uint16_t>& faces = facesOf(font);
    if (faces.empty()) return 0.7f;
    const Face& face = state().faces[faces.front()];
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face.face, FT_SFNT_OS2));
    return table && table->sCapHeight > 0 ? float(table->sCapHeight) * face.unit : 0.7f;
}

}  // namespace platform
