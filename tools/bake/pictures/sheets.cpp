#include "sheets.h"

#include <cairo.h>

#include <algorithm>
#include <cstdlib>
#include <map>

namespace bake {
namespace {

constexpr double sheetWidth = 1600, gap = 14, label = 16, small = 48, largest = 520;

cairo_surface_t* surfaceOf(const Bitmap& bitmap) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, bitmap.width, bitmap.height);
    unsigned char* rows = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    for (int y = 0; y < bitmap.height; y++) {
        auto* row = reinterpret_cast<uint32_t*>(rows + static_cast<ptrdiff_t>(y) * stride);
        for (int x = 0; x < bitmap.width; x++) {
            const Pixel& p = bitmap.at(x, y);
            row[x] = p.a << 24 | p.r * p.a / 255 << 16 | p.g * p.a / 255 << 8 | p.b * p.a / 255;
        }
    }
    cairo_surface_mark_dirty(surface);
    return surface;
}

void paint(cairo_t* context, const Picture& picture, double x, double y, double scale) {
    cairo_surface_t* surface = surfaceOf(picture.bitmap);
    cairo_save(context);
    cairo_translate(context, x, y);
    cairo_scale(context, scale, scale);
    cairo_set_source_surface(context, surface, picture.left, picture.top);
    cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_GOOD);
    cairo_paint(context);
    cairo_restore(context);
    cairo_surface_destroy(surface);
}

struct Slot {
    const Picture* picture;
    double x, y, width, height, scale;
};

// Rows from left to right; each slot holds the picture, its small copy and its name.
double layOut(std::vector<Slot>& slots) {
    double x = gap, y = gap, row = 0;
    for (Slot& slot : slots) {
        const PictureSource& source = *slot.picture->source;
        const double width = source.width * source.scale, height = source.height * source.scale;
        slot.scale = std::min(1.0, largest / std::max(width, height));
        slot.width = std::max(width * slot.scale + small + 4, slot.picture->source->name.size() * 7.3);
        slot.height = std::max(height * slot.scale, small * 2) + label;
        if (x > gap && x + slot.width > sheetWidth - gap) {
            x = gap;
            y += row + gap;
            row = 0;
        }
        slot.x = x;
        slot.y = y;
        x += slot.width + gap;
        row = std::max(row, slot.height);
    }
    return y + row + gap;
}

void writeSheet(const std::vector<const Picture*>& pictures, const std::string& background,
                const std::filesystem::path& file) {
    std::vector<Slot> slots;
    for (const Picture* picture : pictures) slots.push_back({picture, 0, 0, 0, 0, 1});
    const double height = layOut(slots);
    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_RGB24, static_cast<int>(sheetWidth),
                                                        static_cast<int>(height));
    cairo_t* context = cairo_create(sheet);
    const long colour = std::strtol(background.c_str() + 1, nullptr, 16);
    cairo_set_source_rgb(context, (colour >> 16) / 255.0, (colour >> 8 & 255) / 255.0,
                         (colour & 255) / 255.0);
    cairo_paint(context);
    cairo_select_font_face(context, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(context, 12);
    for (const Slot& slot : slots) {
        const PictureSource& source = *slot.picture->source;
        const double width = source.width * source.scale, picHeight = source.height * source.scale;
        paint(context, *slot.picture, slot.x, slot.y, slot.scale);
        const double tiny = std::min(1.0, small / std::max(width, picHeight));
        const double beside = slot.x + width * slot.scale + 4;
        paint(context, *slot.picture, beside, slot.y, tiny);
        paint(context, greyTwin(*slot.picture), beside, slot.y + small, tiny);
        cairo_set_source_rgb(context, 1, 1, 1);
        cairo_move_to(context, slot.x, slot.y + slot.height - 4);
        cairo_show_text(context, slot.picture->source->name.c_str());
    }
    cairo_destroy(context);
    const cairo_status_t status = cairo_surface_write_to_png(sheet, file.c_str());
    cairo_surface_destroy(sheet);
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(file.string() + ": " + cairo_status_to_string(status));
}

}  // namespace

void writeSheets(const std::vector<Picture>& pictures, const std::string& background,
                 const std::filesystem::path& folder) {
    std::map<std::string, std::vector<const Picture*>> groups;
    for (const Picture& picture : pictures) {
        std::string group = picture.source->group;
        std::replace(group.begin(), group.end(), '/', '-');
        groups[group].push_back(&picture);
    }
    for (const auto& [group, members] : groups) {
        writeSheet(members, background, folder / ((group.empty() ? "top" : group) + ".png"));
    }
}

}  // namespace bake
