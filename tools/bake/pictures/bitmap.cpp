#include "bitmap.h"

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <cmath>
#include <memory>
#include <stdexcept>

namespace bake {
namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;
using Svg = std::unique_ptr<RsvgHandle, decltype(&g_object_unref)>;

constexpr int faintest = 3;  // weaker pixels at the border are cut off

int marginPixels(const PictureSource& source) {
    return static_cast<int>(std::ceil(source.margin * source.scale));
}

void spreadColour(Bitmap& bitmap) {
    for (int pass = 0; pass < 2; pass++) {
        const Bitmap before = bitmap;
        for (int y = 0; y < bitmap.height; y++) {
            for (int x = 0; x < bitmap.width; x++) {
                const auto hasColour = [](const Pixel& p) { return p.a || p.r || p.g || p.b; };
                if (hasColour(before.at(x, y))) continue;
                int r = 0, g = 0, b = 0, count = 0;
                for (int v = std::max(0, y - 1); v <= std::min(bitmap.height - 1, y + 1); v++) {
                    for (int u = std::max(0, x - 1); u <= std::min(bitmap.width - 1, x + 1); u++) {
                        const Pixel& near = before.at(u, v);
                        if (!hasColour(near)) continue;
                        r += near.r, g += near.g, b += near.b, count++;
                    }
                }
                if (!count) continue;
                bitmap.at(x, y) = {static_cast<uint8_t>(r / count), static_cast<uint8_t>(g / count),
                                   static_cast<uint8_t>(b / count), 0};
            }
        }
    }
}

}  // namespace

Bitmap drawWhole(const PictureSource& source) {
    const int margin = marginPixels(source);
    const int width = static_cast<int>(std::ceil(source.width * source.scale - 1e-6)) + 2 * margin;
    const int height = static_cast<int>(std::ceil(source.height * source.scale - 1e-6)) + 2 * margin;
    const auto fail = [&](GError* error) {
        const std::string reason = error ? error->message : "can't be drawn";
        g_clear_error(&error);
        throw BadSource(source.file + ": " + reason);
    };
    GError* error = nullptr;
    const Svg svg(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(source.svg.data()),
                                            source.svg.size(), &error),
                  &g_object_unref);
    if (!svg) fail(error);
    const Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
                          &cairo_surface_destroy);
    {
        const Context context(cairo_create(surface.get()), &cairo_destroy);
        const double start = margin - source.margin * source.scale;
        const RsvgRectangle whole{start, start, (source.width + 2 * source.margin) * source.scale,
                                  (source.height + 2 * source.margin) * source.scale};
        if (!rsvg_handle_render_document(svg.get(), context.get(), &whole, &error)) fail(error);
    }
    cairo_surface_flush(surface.get());
    Bitmap bitmap(width, height);
    const unsigned char* rows = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < height; y++) {
        const auto* row = reinterpret_cast<const uint32_t*>(rows + static_cast<ptrdiff_t>(y) * stride);
        for (int x = 0; x < width; x++) {
            const uint32_t a = row[x] >> 24;
            if (a == 0) continue;
            const auto straight = [&](int shift) {
                return static_cast<uint8_t>(std::min(255u, (((row[x] >> shift) & 255) * 255 + a / 2) / a));
            };
            bitmap.at(x, y) = {straight(16), straight(8), straight(0), static_cast<uint8_t>(a)};
        }
    }
    return bitmap;
}

Picture drawPicture(const PictureSource& source) {
    Bitmap whole = drawWhole(source);
    const int width = whole.width, height = whole.height;

    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            if (whole.at(x, y).a < faintest) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    if (left >= right) throw BadSource(source.file + ": the picture is empty");
    if (source.slice)
        left = 0, top = 0, right = width, bottom = height;  // its parts are measured from its edges

    Picture picture;
    picture.source = &source;
    picture.left = left - marginPixels(source);
    picture.top = top - marginPixels(source);
    picture.bitmap = Bitmap(right - left, bottom - top);
    for (int y = top; y < bottom; y++) {
        for (int x = left; x < right; x++) picture.bitmap.at(x - left, y - top) = whole.at(x, y);
    }
    spreadColour(picture.bitmap);
    return picture;
}

Picture greyTwin(const Picture& picture) {
    Picture grey = picture;
    grey.isGrey = true;
    for (Pixel& pixel : grey.bitmap.pixels) {
        pixel.r = pixel.g = pixel.b = static_cast<uint8_t>(pixel.r * 0.30 + pixel.g * 0.59 + pixel.b * 0.11);
    }
    return grey;
}

void writePng(const Bitmap& bitmap, const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = bitmap.width;
    image.height = bitmap.height;
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&image, file.c_str(), 0, bitmap.pixels.data(), 0, nullptr)) {
        throw std::runtime_error(file.string() + ": " + image.message);
    }
}

}  // namespace bake
