// Pixels of one picture, and how an SVG document becomes them.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "picture_source.h"

namespace bake {

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;  // colour not multiplied by alpha
};

struct Bitmap {
    int width = 0, height = 0;
    std::vector<Pixel> pixels;

    Bitmap() = default;
    Bitmap(int w, int h) : width(w), height(h), pixels(static_cast<size_t>(w) * h) {}
    Pixel& at(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    const Pixel& at(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

struct Picture {
    const PictureSource* source = nullptr;
    bool isGrey = false;
    Bitmap bitmap;          // what is left after empty borders were cut off
    int left = 0, top = 0;  // place of the bitmap in the whole picture, in pixels
    int page = 0, x = 0, y = 0;
};

// Draws a source; empty borders are cut off, and colour spreads into transparent pixels beside the picture,
// so that smoothing brings no dark rim. Throws BadSource.
Picture drawPicture(const PictureSource& source);

// The whole picture with its empty borders, as icons need it, and its margin. Throws BadSource.
Bitmap drawWhole(const PictureSource& source);

Picture greyTwin(const Picture& picture);

// Throws std::runtime_error.
void writePng(const Bitmap& bitmap, const std::filesystem::path& file);

}  // namespace bake
